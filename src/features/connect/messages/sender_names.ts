import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { caseConferencesProvider } from '../conferences/conferences';
import type { Conversation } from './conversation_timeline';

/** Messages of several people can't be told apart by their side of the page. */
export const hasSeveralSenders = ({ messages }: Conversation, userId: string): boolean =>
  new Set(messages.map(({ senderUserId }) => senderUserId).filter((id) => id !== userId)).size > 1;

/** Messages carry only ids, and a conference only names; the directory knows both. */
async function findNames(holders: QueryClient, conversationId: string): Promise<Record<string, string>> {
  const conferences = await holders.fetchQuery(caseConferencesProvider);
  const conference = conferences.find(({ conversation_id }) => conversation_id === conversationId);
  const names = conference?.participants?.flatMap(({ name }) => name ?? []) ?? [];
  const found = await Promise.all(
    names.map((p_query) =>
      callAppRpc('directory_search', { p_query, p_kind: null, p_limit: 5, p_offset: 0 }),
    ),
  );
  const known = found.flat().filter(({ name }) => name !== null && names.includes(name));
  return Object.fromEntries(known.map(({ target_id, name }) => [target_id, name ?? '']));
}

/** Who takes part in a case conference, by their ids. */
export const senderNamesProvider = (conversationId: string) =>
  queryOptions({
    queryKey: ['sender_names', conversationId],
    queryFn: ({ client }) => findNames(client, conversationId),
    // Colleagues can be invited later.
    staleTime: 60_000,
  });
