import { callAppRpc } from '../../core/backend/backend';
import { push } from '../../core/navigation/page_stack';
import { withTimeLimit } from '../../core/platform/time_limit';
import { readInbox } from '../connect/inbox/inbox';
import { ConnectService } from '../connect/messages/connect_service';

/** On a connection that was lost unnoticed no answer ever comes, and another try may get one. */
const longestAnswer = 10_000;

/**
 * The conversation that the backend opens when somebody takes an emergency: the one with that person, or the newest.
 * Nothing where another emergency could be meant. Words that would harm anybody else name when the emergency was raised:
 * somebody who was helped before may have written since.
 */
export async function findEmergencyConversation(
  otherName: string | null = null,
  isOnlyOne = true,
  raisedAt: Date | null = null,
): Promise<string | undefined> {
  const inbox = readInbox(await withTimeLimit(callAppRpc('my_inbox'), longestAnswer));
  const open = inbox.filter(({ context, isClosed }) => context === 'EMERGENCY' && !isClosed);
  const named = open.find((row) => otherName !== null && row.otherName === otherName);
  if (named || !isOnlyOne) return named?.id;
  const possible = open.filter(
    ({ lastMessageAt }) => !raisedAt || !lastMessageAt || new Date(lastMessageAt) >= raisedAt,
  );
  return raisedAt && possible.length > 1 ? undefined : possible[0]?.id;
}

/** Sent again with the same identifier, it is still the same message. */
export const writeToOther = (conversationId: string, text: string, messageId: string): Promise<string> =>
  withTimeLimit(ConnectService.sendTextMessage(conversationId, text, messageId), longestAnswer);

/** Without a network the list still opens, with what this phone knows. */
export async function openEmergencyConversation(otherName?: string | null, isOnlyOne?: boolean) {
  const id = await findEmergencyConversation(otherName, isOnlyOne).catch(() => undefined);
  void push(id ? `/connect/${encodeURIComponent(id)}` : '/connect');
}
