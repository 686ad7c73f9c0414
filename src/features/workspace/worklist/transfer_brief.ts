import { queryOptions } from '@tanstack/react-query';
import type { TransferBriefRow } from '../../../../contract/workspace/ward';
import type { WorklistItem } from '../../../core/account/professional_worklist';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { callAppRpc } from '../../../core/backend/backend';
import { fieldsOf, toJsonMapOrNull } from '../../../core/backend/json_map';

/** What is told of the patient, and the department that would take her: the one she was sent to, or one's own. */
export const transferProvider = ({ itemId, detail }: WorklistItem) =>
  queryOptions({
    queryKey: ['transfer_brief', itemId],
    queryFn: async ({ client }) => {
      const brief = toJsonMapOrNull(await callAppRpc('transfer_brief', { p_transfer: itemId }));
      if (!brief) throw new TypeError('The brief is missing');
      const { text, number } = fieldsOf<TransferBriefRow>(brief);
      const named = typeof detail.to_department === 'string' ? detail.to_department : null;
      const ownDepartment = async () =>
        (await client.ensureQueryData(workspaceAccessProvider)).departments[0]?.departmentId ?? null;
      return {
        reason: text('reason') ?? '—',
        age: number('patient_age_years') ?? '—',
        sex: text('patient_sex') ?? '—',
        target: named ?? (await ownDepartment()),
      };
    },
  });
