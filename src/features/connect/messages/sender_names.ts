import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { representedPatientsProvider } from '../../../core/account/represented_patients';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { signedInUserId } from '../../../core/backend/stored_session';
import { keptCopy, kindAbout, onlyOne } from '../../../core/offline/kept_copy';
import type { PickLocalized } from '../../../core/text/language';
import { caseConferencesProvider } from '../conferences/conferences';
import type { InboxRow } from '../inbox/inbox';
import type { Conversation } from './conversation_timeline';

type Names = Readonly<Record<string, string>>;

/** Who has written beside the reader. Messages of several people can't be told apart by their side of the page. */
export const otherSenders = ({ messages }: Conversation, userId: string): string[] =>
  [...new Set(messages.map(({ senderUserId }) => senderUserId))].filter((id) => id !== userId).sort();

/**
 * Whether a parent may take the other one's words for the doctor's, who hasn't written yet. The list names the other
 * one wherever there is only one.
 */
export const isWithOtherParent = ({ context, otherName, hasPatient }: InboxRow): boolean =>
  !otherName && !hasPatient && ['PATIENT_CARE', 'PRIVATE_DOCTOR', 'CONSULTATION'].includes(context);

/** A conference has only names; the directory knows whose they are. */
async function findColleagues(names: readonly string[]): Promise<Names> {
  const found = await Promise.all(
    names.map((p_query) =>
      callAppRpc('directory_search', { p_query, p_kind: null, p_limit: 5, p_offset: 0 }),
    ),
  );
  const known = found.flat().filter(({ name }) => name != null && names.includes(name));
  return Object.fromEntries(known.map(({ target_id, name }) => [target_id, name ?? '']));
}

/** Those who look after the reader's children, and, without their names, those with whom they have an appointment. */
async function findCarersOfChildren(holders: QueryClient): Promise<Names> {
  const children = await holders.fetchQuery(representedPatientsProvider);
  const centres = await Promise.all(
    children
      .filter(({ status }) => status === 'VERIFIED')
      .map(({ patient_id }) => callAppRpc('my_privacy_center', { p_patient: patient_id })),
  );
  const { rest } = await readBackendClient();
  const { data: appointments } = await rest
    .from('appointments')
    .select('practitioner_user_id')
    .neq('practitioner_user_id', signedInUserId())
    .order('starts_at', { ascending: false })
    .limit(100)
    .throwOnError();
  return Object.fromEntries([
    ...appointments.map(({ practitioner_user_id }) => [practitioner_user_id, '']),
    ...centres.flatMap((centre) => centre?.professionals ?? []).map(({ user_id, name }) => [user_id, name]),
  ]);
}

async function findNames(holders: QueryClient, conversationId: string): Promise<Names> {
  const conferences = await holders.fetchQuery(caseConferencesProvider);
  const conference = conferences.find(({ conversation_id }) => conversation_id === conversationId);
  return conference
    ? findColleagues(conference.participants?.flatMap(({ name }) => name ?? []) ?? [])
    : findCarersOfChildren(holders);
}

/** Who writes in a conversation of more than two people, by their ids. Messages carry nothing else. */
export const senderNamesProvider = (conversationId: string) =>
  queryOptions({
    queryKey: ['sender_names', conversationId],
    queryFn: (query) =>
      keptCopy(
        kindAbout('name', conversationId),
        () => findNames(query.client, conversationId),
        onlyOne,
      )(query),
    // Colleagues can be invited later.
    staleTime: 60_000,
  });

/**
 * What stands above the messages of each. No answer tells what a child's other parent is called: without a word his
 * messages would pass for the doctor's.
 */
export function senderLabels(pick: PickLocalized, senderIds: readonly string[], names: Names = {}): Names {
  const unknown = senderIds.filter((id) => names[id] === undefined);
  const someoneElse = pick('Autre personne', 'Someone else');
  const label = (id: string) => {
    if (names[id] !== undefined) return names[id] || pick('Médecin', 'Doctor');
    return unknown.length > 1 ? `${someoneElse} ${unknown.indexOf(id) + 1}` : someoneElse;
  };
  return Object.fromEntries(senderIds.map((id) => [id, label(id)]));
}
