import { queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import type { DirectoryEntry, DirectoryKind } from '../../../../contract/connect/conversations';
import type { AuthorisedPatient } from '../../../core/account/authorised_patients';
import { callAppRpc, mustBeText } from '../../../core/backend/backend';
import { fieldsOf, requireJsonMapList } from '../../../core/backend/json_map';
import { push } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { pickLocalized } from '../../../core/text/language';
import { inboxProvider } from '../inbox/inbox';

/** Verified professionals and organisations, by their names, licence numbers and specialties. */
export const directoryProvider = (query: string, kind: DirectoryKind | null) =>
  queryOptions({
    queryKey: ['directory_search', query, kind],
    queryFn: async () => {
      const asked = { p_query: query || null, p_kind: kind, p_limit: 100, p_offset: 0 };
      const rows = requireJsonMapList(await callAppRpc('directory_search', asked));
      for (const row of rows) {
        const fields = fieldsOf<DirectoryEntry>(row);
        fields.requiredText('kind');
        fields.requiredText('target_id');
      }
      return rows as unknown as DirectoryEntry[];
    },
  });

export const openCareConversation = ({
  patientId,
  label,
}: Pick<AuthorisedPatient, 'patientId' | 'label'>): Promise<string> =>
  callAppRpc('open_care_conversation', { p_patient: patientId, p_subject: label });

export const startDirectoryInquiry = ({
  kind,
  target_id,
  name,
}: Pick<DirectoryEntry, 'kind' | 'target_id' | 'name'>): Promise<string> =>
  callAppRpc('start_directory_inquiry', {
    p_kind: kind,
    p_target: target_id,
    p_subject: pickLocalized('Demande à ', 'Request to ') + (name ?? ''),
  });

/** Has a conversation opened by the backend and goes there, unless the page has been left meanwhile. */
export function useStartConversation<Asked>(start: (asked: Asked) => Promise<string>) {
  const holders = useQueryClient();
  const { mutate, isPending, variables } = useMutation({
    mutationFn: async (asked: Asked) => mustBeText(await start(asked)),
    onSuccess: () => void holders.invalidateQueries(inboxProvider),
  });
  return {
    /** The one whose conversation is being opened. */
    asked: isPending ? variables : undefined,
    start: (asked: Asked) => {
      if (isPending) return;
      mutate(asked, {
        onSuccess: (id) => void push(`/connect/${encodeURIComponent(id)}`),
        onError: showErrorSnack,
      });
    },
  };
}
