import type { ConversationCall } from '../../../../contract/connect/messages';
import type { PendingMessage } from './connect_outbox';
import {
  type ConversationMessage,
  type DeliveryState,
  pageLength,
  type VoiceAttachment,
} from './connect_service';
import { isSentFrom } from './time_of_writing';

/** What has been read of a conversation. */
export interface Conversation {
  /** The newest first, without a gap. */
  messages: ConversationMessage[];
  hasMore: boolean;
  /** The message from which groups are counted in both directions, so that each message keeps its group. */
  anchorId: string | null;
  /** Of the reader's own messages, by their ids. */
  states: Record<string, DeliveryState>;
  /** By the ids of their messages. */
  voices: Record<string, VoiceAttachment>;
}

export const nothingRead: Conversation = {
  messages: [],
  hasMore: true,
  anchorId: null,
  states: {},
  voices: {},
};

interface TimelinePlace {
  key: string;
  /** In milliseconds. */
  at: number;
  /** Whether its day stands above it. */
  opensDay: boolean;
}

export interface MessageItem extends TimelinePlace {
  message: ConversationMessage;
  /** Null for a message of somebody else. */
  state: DeliveryState | null;
  /** Where somebody else begins to speak among several. */
  sender: string | null;
  voice: VoiceAttachment | null;
}

export interface CallItem extends TimelinePlace {
  call: ConversationCall;
}

export type TimelineItem = MessageItem | CallItem;

/** Some messages that are laid out together. */
export interface TimelineGroup {
  key: number;
  /** The oldest first. */
  items: TimelineItem[];
}

const dayOf = (at: number): string => new Date(at).toDateString();

/** Clocks of phones are seldom further off. */
const clockTolerance = 120_000;

/**
 * A message can have arrived although its sender never got the answer. As long as it waits to be sent again, the list
 * doesn't show it a second time.
 */
function withoutEchoes(
  messages: readonly ConversationMessage[],
  pending: readonly PendingMessage[],
  userId: string,
): ConversationMessage[] {
  const echoes = new Set<ConversationMessage>();
  for (const waiting of pending) {
    if (waiting.messageId != null || waiting.rejectedCode != null) continue;
    const echo = messages.find(
      (message) =>
        message.senderUserId === userId &&
        !echoes.has(message) &&
        message.createdAt > Date.parse(waiting.createdAt) - clockTolerance &&
        (waiting.kind === 'voice' ? message.messageType === 'VOICE' : isSentFrom(waiting.body, message.body)),
    );
    if (echo) echoes.add(echo);
  }
  return messages.filter((message) => !echoes.has(message));
}

/** Messages and calls in the order in which they happened, under their days. */
export function conversationTimeline(
  { messages, hasMore, anchorId, states, voices }: Conversation,
  calls: readonly ConversationCall[],
  pending: readonly PendingMessage[],
  userId: string,
  names: Readonly<Record<string, string>> = {},
): TimelineGroup[] {
  // A call from before the oldest message comes with the messages around it.
  const cutoff = hasMore ? (messages.at(-1)?.createdAt ?? 0) : 0;
  const items: TimelineItem[] = [
    ...withoutEchoes(messages, pending, userId).map((message) => ({
      key: message.id,
      at: message.createdAt,
      opensDay: false,
      message,
      state: message.senderUserId === userId ? (states[message.id] ?? 'sent') : null,
      sender: null as string | null,
      voice: message.withdrawn ? null : (voices[message.id] ?? null),
    })),
    ...calls
      .map((call) => ({ key: `call ${call.at}`, at: Date.parse(call.at), opensDay: false, call }))
      .filter(({ at }) => at >= cutoff),
  ].reverse();
  items.sort((one, other) => one.at - other.at);

  const beforeAnchor = messages.length - 1 - messages.findIndex(({ id }) => id === anchorId);
  const groups: TimelineGroup[] = [];
  let position = -beforeAnchor - 1;
  for (const [index, item] of items.entries()) {
    const older = items[index - 1];
    item.opensDay = older ? dayOf(older.at) !== dayOf(item.at) : !hasMore;
    if ('message' in item) {
      position += 1;
      const { senderUserId } = item.message;
      const goesOn = older && 'message' in older && older.message.senderUserId === senderUserId;
      if (senderUserId !== userId && (!goesOn || item.opensDay)) item.sender = names[senderUserId] ?? null;
    }
    const key = Math.floor(Math.max(position, -beforeAnchor) / pageLength);
    const group = groups.at(-1);
    if (group?.key === key) group.items.push(item);
    else groups.push({ key, items: [item] });
  }
  return groups;
}
