import { queryOptions } from '@tanstack/react-query';
import type { SharedRecordRow } from '../../../../contract/connect/conferences';
import type { DirectoryEntry } from '../../../../contract/connect/conversations';
import { callAppRpc } from '../../../core/backend/backend';
import { signedInUserId } from '../../../core/backend/stored_session';

/** The cases that the professional discusses with others. */
export const caseConferencesProvider = queryOptions({
  queryKey: ['my_case_conferences'],
  queryFn: async () => (await callAppRpc('my_case_conferences')) ?? [],
  // Read anew whenever its page comes into sight: from a notification, or from a discussion that has been read there.
  staleTime: 0,
});

/** What the signed-in person is asked, for herself and for those for whom she answers. */
export const conferenceConsentsProvider = queryOptions({
  queryKey: ['my_conference_consents'],
  queryFn: async () => (await callAppRpc('my_conference_consents')) ?? [],
  staleTime: 0,
});

export const readSharedRecords = async (conversationId: string): Promise<SharedRecordRow[]> =>
  (await callAppRpc('conference_patient_records', { p_conv: conversationId })) ?? [];

/** Somebody who is to take part. */
export interface Colleague {
  id: string;
  name: string;
}

/** Doctors, then nurses, without whoever looks for them. */
export const searchConferenceColleagues = (text: string) =>
  queryOptions({
    queryKey: ['directory_search', 'colleagues', text],
    queryFn: async (): Promise<DirectoryEntry[]> => {
      const search = (p_kind: 'DOCTOR' | 'NURSE') =>
        callAppRpc('directory_search', { p_query: text || null, p_kind, p_limit: 60, p_offset: 0 });
      const found = await Promise.all([search('DOCTOR'), search('NURSE')]);
      const userId = signedInUserId();
      return found.flat().filter(({ target_id }) => target_id !== userId);
    },
  });
