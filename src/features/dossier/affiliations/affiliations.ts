import { queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import type { AffiliationRow } from '../../../../contract/dossier/affiliations';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { callAppRpc } from '../../../core/backend/backend';
import { toJsonMapList } from '../../../core/backend/json_map';
import { showErrorSnack } from '../../../core/navigation/snack';

/** Where the signed-in professional works, or has been asked to confirm it. */
export const myAffiliationsProvider = queryOptions({
  queryKey: ['my_affiliations'],
  queryFn: async () => {
    const rows = await callAppRpc('my_affiliations');
    toJsonMapList(rows);
    return rows;
  },
});

/** Who works for an organisation, or has asked it to confirm that. */
export const orgStaffProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['org_staff', organisationId],
    queryFn: async () => {
      const rows = await callAppRpc('org_staff', { p_org: organisationId });
      toJsonMapList(rows);
      return rows;
    },
  });

/** Whether the other side waits for an answer. */
export const isAsked = (
  { status, initiated_by }: Pick<AffiliationRow, 'status' | 'initiated_by'>,
  side: AffiliationRow['initiated_by'],
): boolean => status === 'PENDING' && initiated_by !== side;

interface Answer {
  affiliationId: string;
  accept: boolean;
}

/** Confirms or declines what the other side has declared; the list that shows it is read again. */
export function useAnswerAffiliation(list: { queryKey: readonly unknown[] }) {
  const holders = useQueryClient();
  return useMutation({
    mutationFn: ({ affiliationId, accept }: Answer) =>
      callAppRpc('answer_affiliation', { p_affiliation: affiliationId, p_accept: accept }),
    onSuccess() {
      // A ward may have opened with it.
      void holders.invalidateQueries(workspaceAccessProvider);
      return holders.invalidateQueries({ queryKey: list.queryKey });
    },
    onError: showErrorSnack,
  });
}
