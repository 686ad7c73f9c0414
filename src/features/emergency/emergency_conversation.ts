import { currentHolders } from '../../core/account/holders';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { callAppRpc } from '../../core/backend/backend';
import { push } from '../../core/navigation/page_stack';
import { withTimeLimit } from '../../core/platform/time_limit';
import { type InboxRow, inboxProvider, readInbox } from '../connect/inbox/inbox';
import { ConnectService } from '../connect/messages/connect_service';

/** On a connection that was lost unnoticed no answer ever comes, and another try may get one. */
const longestAnswer = 10_000;

const isOpenEmergency = ({ context, isClosed }: InboxRow) => context === 'EMERGENCY' && !isClosed;

async function readEmergencyConversations(): Promise<InboxRow[]> {
  const holders = currentHolders();
  const data = readInbox(await withTimeLimit(callAppRpc('my_inbox'), longestAnswer));
  // Whoever needs help once more on the same page has this one among the earlier ones.
  holders.setQueryData(inboxProvider.queryKey, { data, savedAt: null });
  return data.filter(isOpenEmergency);
}

/** Those that whoever calls for help has already: they aren't with the person who will come. */
export const earlierConversationsIn = (inbox: readonly InboxRow[]): string[] =>
  inbox.filter(isOpenEmergency).map(({ id }) => id);

/**
 * The conversation with whoever has taken the emergency. The backend opens it only then, and nothing in it names the
 * emergency. Where there is no other than those from before, the same person comes again. Where other emergencies go on
 * as well, another one could be meant: then there is none.
 */
export async function findResponderConversation(
  earlier: readonly string[],
  isOnlyOne = true,
): Promise<string | undefined> {
  const open = await readEmergencyConversations();
  const possible = open.filter(({ id }) => !earlier.includes(id));
  const people = new Set(possible.map(({ id, otherName }) => otherName ?? id));
  if (!isOnlyOne && people.size > 1) return undefined;
  // On a slow line nobody knew the earlier ones; in a new one nobody has written yet.
  const unwritten = possible.find(({ lastMessageAt }) => !lastMessageAt);
  return (unwritten ?? possible[0] ?? open[0])?.id;
}

type Taken = Pick<WorklistItem, 'patientLabel' | 'createdAt'>;

/**
 * The conversation with the person whose emergency somebody has taken. Nothing where another one could be meant: a
 * person without a name may stand beside somebody who was helped before and has written since.
 */
export async function findRequesterConversation(
  { patientLabel, createdAt }: Taken,
  isOnlyOne: boolean,
  /** Those with others who wait for her too. */
  elsewhere: readonly string[] = [],
): Promise<InboxRow | undefined> {
  const open = (await readEmergencyConversations()).filter(({ id }) => !elsewhere.includes(id));
  const named = open.find(({ otherName }) => otherName != null && otherName === patientLabel);
  if (named || !isOnlyOne) return named;
  const possible = open.filter(({ lastMessageAt }) => !lastMessageAt || new Date(lastMessageAt) >= createdAt);
  return possible.length === 1 ? possible[0] : undefined;
}

/** Sent again with the same identifier, it is still the same message. */
export const writeToOther = (conversationId: string, text: string, messageId: string): Promise<string> =>
  withTimeLimit(ConnectService.sendTextMessage(conversationId, text, messageId), longestAnswer);

/** Without a network, and where nobody can know which one it is, the list opens with all of them. */
export async function openConversation(found: Promise<string | undefined>): Promise<void> {
  const id = await found.catch(() => undefined);
  void push(id ? `/connect/${encodeURIComponent(id)}` : '/connect');
}
