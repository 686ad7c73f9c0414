import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { isSameContent } from '../../../core/backend/same_content';
import { signedInUserId, userIdOrNull } from '../../../core/backend/stored_session';
import { toAppError } from '../../../core/errors/app_error';
import {
  forgetSnapshot,
  type KeptCopy,
  kindAbout,
  readCachedSnapshot,
  writeCachedSnapshot,
} from '../../../core/offline/kept_copy';
import { markConversationLinesRead } from '../notifications/settled_lines';
import { ConnectOutbox } from './connect_outbox';
import { ConnectService, type ConversationMessage, type DeliveryState, pageLength } from './connect_service';
import { type Conversation, nothingRead } from './conversation_timeline';
import { unreadMessageTotalProvider } from './unread_messages';

const copyKind = (conversationId: string) => kindAbout('talk', conversationId);

/**
 * One conversation as far as it has been read since the start. Whatever is read counts as seen by its reader, so it is
 * read only when its page asks for it.
 */
export const conversationProvider = (conversationId: string) =>
  queryOptions({
    queryKey: ['read_conversation', conversationId],
    async queryFn({ client }) {
      try {
        return await loadConversation(client, conversationId);
      } catch (failure) {
        // What she may no longer read doesn't wait on her phone for the next time without a network.
        if (toAppError(failure).kind === 'forbidden') await forgetSnapshot(copyKind(conversationId));
        throw failure;
      }
    },
    enabled: false,
    initialData: nothingRead,
    initialDataUpdatedAt: 0,
    gcTime: Number.POSITIVE_INFINITY,
    retry: false,
  });

const keptOf = (holders: QueryClient, conversationId: string): Conversation =>
  holders.getQueryData(conversationProvider(conversationId).queryKey) ?? nothingRead;

/** Changes what is shown without counting as a read. */
const change = (holders: QueryClient, conversationId: string, next: (kept: Conversation) => Conversation) =>
  holders.setQueryData(
    conversationProvider(conversationId).queryKey,
    (kept: Conversation | undefined) => kept && next(kept),
  );

/** The newest messages; when many have come since the last read, all of them back to one that is known. */
async function readNewMessages(conversationId: string, known: ReadonlySet<string>) {
  let page = await ConnectService.readConversation(conversationId);
  const news = [...page];
  while (known.size > 0 && page.length === pageLength && !page.some(({ id }) => known.has(id))) {
    page = await ConnectService.readConversation(conversationId, page.at(-1));
    news.push(...page);
  }
  return news;
}

const ranks: Readonly<Record<DeliveryState, number>> = {
  local: 0,
  failed: 0,
  sent: 1,
  delivered: 2,
  read: 3,
};

/** A late answer never takes "read" back. */
function furthest(kept: Conversation['states'], now: Conversation['states']): Conversation['states'] {
  const isFurther = ([id, state]: [string, DeliveryState]) => ranks[state] > ranks[kept[id] ?? 'local'];
  return { ...kept, ...Object.fromEntries(Object.entries(now).filter(isFurther)) };
}

/** The copy that each signed-in person's holders have written last; a sign-out removes it. */
const lastCopies = new WeakMap<QueryClient, object>();

/** Keeps the newest messages on this phone, whenever something about them has changed. */
async function keepNewest(
  holders: QueryClient,
  conversationId: string,
  { messages, states, voices }: Conversation,
): Promise<void> {
  const newest = messages.slice(0, pageLength);
  const ids = newest.map(({ id }) => id);
  const ofNewest = <Value>(of: Record<string, Value>) =>
    Object.fromEntries(Object.entries(of).filter(([id]) => ids.includes(id)));
  const copy = { messages: newest, states: ofNewest(states), voices: ofNewest(voices) };
  const written = { conversationId, ...copy };
  if (isSameContent(lastCopies.get(holders), written)) return;
  lastCopies.set(holders, written);
  await writeCachedSnapshot(copyKind(conversationId), signedInUserId(), copy);
}

/** The newest messages as this phone has kept them, for where there is no network; null when there are none. */
export const conversationCopyProvider = (conversationId: string) =>
  queryOptions({
    queryKey: ['conversation_copy', conversationId],
    async queryFn(): Promise<KeptCopy<Conversation> | null> {
      const copy = await readCachedSnapshot(copyKind(conversationId), signedInUserId()).catch(() => null);
      if (!copy) return null;
      const kept = copy.data as Pick<Conversation, 'messages' | 'states' | 'voices'>;
      return {
        data: { ...kept, hasMore: false, anchorId: kept.messages.at(-1)?.id ?? null },
        savedAt: copy.savedAt,
      };
    },
    staleTime: 0,
    gcTime: 0,
  });

/** Puts what has just been read before the older messages that are known. */
export function withNews(kept: Conversation, news: ConversationMessage[]): Conversation {
  const ids = new Set(news.map(({ id }) => id));
  const lastKnown = kept.messages.findLastIndex(({ id }) => ids.has(id));
  if (lastKnown === -1) {
    const hasMore = news.length === pageLength;
    return { ...kept, messages: news, hasMore, anchorId: news.at(-1)?.id ?? null };
  }
  return { ...kept, messages: [...news, ...kept.messages.slice(lastKnown + 1)] };
}

async function loadConversation(holders: QueryClient, conversationId: string): Promise<Conversation> {
  const userId = signedInUserId();
  const sent = ConnectOutbox.sentSoFar();
  const { messages, states } = keptOf(holders, conversationId);
  const known = new Set(messages.map(({ id }) => id));
  const news = await readNewMessages(conversationId, known);
  const isMine = (message: ConversationMessage) => message.senderUserId === userId;
  // What hasn't changed isn't asked again: this runs every few seconds, and data is dear.
  if (news.some((message) => !isMine(message) && !known.has(message.id))) {
    await ConnectService.ackDelivered(conversationId);
    void holders.invalidateQueries(unreadMessageTotalProvider);
    void markConversationLinesRead(holders, conversationId).catch(() => {});
  }
  const unread = news.filter((message) => isMine(message) && states[message.id] !== 'read');
  const newStates = await ConnectService.fetchMessageStates(
    conversationId,
    unread.map(({ id }) => id),
  );
  ConnectOutbox.forgetSent(conversationId, sent);
  void loadVoiceAttachments(holders, conversationId, news);
  const kept = withNews(keptOf(holders, conversationId), news);
  const read = { ...kept, states: furthest(kept.states, newStates) };
  // An answer that comes after a sign-out leaves nothing on the phone.
  if (userIdOrNull() === userId) void keepNewest(holders, conversationId, read).catch(() => {});
  return read;
}

async function loadVoiceAttachments(
  holders: QueryClient,
  conversationId: string,
  messages: readonly ConversationMessage[],
): Promise<void> {
  const { voices } = keptOf(holders, conversationId);
  const ids = messages
    .filter(({ id, messageType, withdrawn }) => messageType === 'VOICE' && !withdrawn && !voices[id])
    .map(({ id }) => id);
  const found = await ConnectService.fetchVoiceAttachments(ids).catch(() => ({}));
  if (Object.keys(found).length === 0) return;
  change(holders, conversationId, (kept) => ({ ...kept, voices: { ...kept.voices, ...found } }));
}

/** Reads the page before the oldest message that is known. */
export async function loadOlderMessages(holders: QueryClient, conversationId: string): Promise<void> {
  const oldest = keptOf(holders, conversationId).messages.at(-1);
  if (!oldest) return;
  const older = await ConnectService.readConversation(conversationId, oldest);
  change(holders, conversationId, (kept) => ({
    ...kept,
    messages: [...kept.messages, ...older],
    hasMore: older.length === pageLength,
  }));
  void loadVoiceAttachments(holders, conversationId, older);
}

/** Shows at once what the backend has accepted, also on a message that no poll reads again. */
export async function changeMessage(
  holders: QueryClient,
  conversationId: string,
  changed: Pick<ConversationMessage, 'id'> & Partial<ConversationMessage>,
): Promise<void> {
  // A read that is under way would bring the earlier text back.
  await holders.cancelQueries(conversationProvider(conversationId));
  change(holders, conversationId, (kept) => ({
    ...kept,
    messages: kept.messages.map((message) =>
      message.id === changed.id ? { ...message, ...changed } : message,
    ),
  }));
}

/** The reader's messages that the backend may not have yet. */
export const pendingMessagesProvider = (conversationId: string) =>
  queryOptions({
    queryKey: ['connect_outbox', conversationId],
    queryFn: () => ConnectOutbox.pendingFor(conversationId),
    staleTime: 0,
  });
