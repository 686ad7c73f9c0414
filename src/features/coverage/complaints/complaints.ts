import { queryOptions } from '@tanstack/react-query';
import type { CoverageComplaintRow } from '../../../../contract/coverage/console';
import { callAppRpc } from '../../../core/backend/backend';
import { growingList } from '../growing_list';

/** What members have written to an insurer or mutual. */
export const complaintsProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['insurer_complaints', organisationId],
    queryFn: async () => (await callAppRpc('insurer_complaints', { p_org: organisationId })) ?? [],
    ...growingList,
  });

export const isOpenComplaint = ({ status }: CoverageComplaintRow): boolean =>
  status === 'OPEN' || status === 'IN_PROGRESS';
