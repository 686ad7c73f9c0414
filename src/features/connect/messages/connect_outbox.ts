import { signedInUserId, userIdOrNull } from '../../../core/backend/stored_session';
import { Refusal } from '../../../core/errors/refusal';
import { outbox } from '../../../core/offline/outbox';
import { proveClock, writtenNow } from '../../../core/offline/written_moment';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { serverNow } from '../../../core/state/server_clock';
import { ConnectService } from './connect_service';
import { type ConnectOutboxEntry, fromStored, rejectedOutboxCodes, type StoredEntry } from './outbox_entry';
import { timeOfMaking, withTimeOfWriting } from './time_of_writing';

/** A message of the signed-in person as its conversation shows it. */
export interface PendingMessage extends ConnectOutboxEntry {
  /** Set once the backend has it. */
  messageId: string | null;
}

/** What has been sent, until its conversation has been read again. */
const sentMessages = new Set<PendingMessage>();

/** On a connection that was lost unnoticed no answer ever comes; the next try gets one of its own. */
const longestAnswer = 15_000;

async function sendOutboxEntry(stored: StoredEntry): Promise<string> {
  const { conversationId, clientId, durationMs, ...entry } = fromStored(stored);
  await proveClock([entry.written]);
  if (entry.kind === 'text') {
    const sending = ConnectService.sendTextMessage(conversationId, withTimeOfWriting(entry), clientId);
    return withTimeLimit(sending, longestAnswer);
  }
  const bytes = await messages.readFile(stored);
  if (!bytes) throw new Refusal('VOICE_FILE_LOST');
  const messageId = await ConnectService.sendVoiceMessage(conversationId, bytes, durationMs ?? 0, clientId);
  const time = timeOfMaking(['Enregistré', 'Recorded'], entry);
  if (time && stored.time_id) await ConnectService.sendTextMessage(conversationId, time, stored.time_id);
  return messageId;
}

const messages = outbox<StoredEntry>('tuvela.connect_outbox.v1', {
  idOf: ({ client_id }) => client_id,
  groupOf: ({ conversation_id }) => conversation_id,
  async send([stored]) {
    sentMessages.add({ ...fromStored(stored), messageId: await sendOutboxEntry(stored) });
    return [];
  },
  isFinal: (code) => rejectedOutboxCodes.has(code),
  fileOf: ({ voice_file }) => voice_file,
});

type Written = Pick<StoredEntry, 'client_id' | 'kind' | 'body' | 'voice_file' | 'duration_ms' | 'time_id'>;

async function enqueue(
  conversationId: string,
  { client_id, kind, body, ...sound }: Written,
  voice?: Blob,
): Promise<void> {
  const now = serverNow().toISOString();
  const last = (await messages.read()).at(-1)?.created_at ?? now;
  const entry = {
    client_id,
    user_id: signedInUserId(),
    conversation_id: conversationId,
    kind,
    // One that is written after the clock was put back keeps its place.
    created_at: Date.parse(last) > Date.parse(now) ? last : now,
    body,
    ...sound,
    attempts: 0,
    ...writtenNow(),
  };
  await messages.add(entry, voice);
}

/** The messages that were written on this phone and that the backend may not have yet. */
export const ConnectOutbox = {
  ...messages,

  /** Answers once the message is safe on this phone; `flush` sends it. One that was tried before has its id already. */
  enqueueText: (conversationId: string, body: string, client_id = crypto.randomUUID()): Promise<void> =>
    enqueue(conversationId, { client_id, kind: 'text', body }),

  enqueueVoice(conversationId: string, recording: Blob, durationMs: number): Promise<void> {
    const client_id = crypto.randomUUID();
    const sound = {
      voice_file: client_id,
      duration_ms: Math.trunc(durationMs),
      time_id: crypto.randomUUID(),
    };
    return enqueue(conversationId, { client_id, kind: 'voice', body: '', ...sound }, recording);
  },

  /** Of one conversation, the oldest first; also those that have been sent since it was read last. */
  async pendingFor(conversationId: string): Promise<PendingMessage[]> {
    const userId = userIdOrNull();
    if (!userId) return [];
    const waiting = (await messages.read(userId)).map((entry) => ({ ...fromStored(entry), messageId: null }));
    const sent = [...sentMessages].filter((message) => message.userId === userId);
    return [...sent, ...waiting]
      .filter((message) => message.conversationId === conversationId)
      .sort((one, other) => Date.parse(one.createdAt) - Date.parse(other.createdAt));
  },

  sentSoFar: (): ReadonlySet<PendingMessage> => new Set(sentMessages),

  /** The conversation has been read since these were sent, and its list holds them. */
  forgetSent(conversationId: string, sent: ReadonlySet<PendingMessage>): void {
    for (const message of sent) {
      if (message.conversationId === conversationId) sentMessages.delete(message);
    }
  },
};
