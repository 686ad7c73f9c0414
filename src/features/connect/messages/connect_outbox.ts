import { create } from 'zustand';
import { readBackendClient } from '../../../core/backend/backend';
import { mustStillBe, userIdOrNull } from '../../../core/backend/stored_session';
import { Refusal } from '../../../core/errors/refusal';
import {
  deleteEncryptedFile,
  readEncryptedFile,
  writeEncryptedFile,
} from '../../../core/offline/encrypted_file_store';
import { keptQueue } from '../../../core/offline/kept_queue';
import { isOffline } from '../../../core/platform/network';
import { oneAtATime } from '../../../core/platform/one_at_a_time';
import { ConnectService } from './connect_service';
import {
  type ConnectOutboxEntry,
  dueOutboxEntries,
  fromStored,
  type OutboxDecision,
  rejectionOf,
  type StoredEntry,
  toStored,
} from './outbox_entry';

const queue = keptQueue<StoredEntry>('tuvela.connect_outbox.v1', {
  owner: 'user_id',
  others: (gone) => Promise.all(gone.map((entry) => deleteVoice(entry.voice_file))),
});

const deleteVoice = (file: string | null | undefined) =>
  file ? deleteEncryptedFile(file).catch(() => {}) : undefined;

/** What this tab knows of a message beyond the queue, which a full phone can't always note. */
interface Outcome {
  attempts: number;
  rejectedCode: string | null;
  isGone: boolean;
}
const outcomes = new Map<string, Outcome>();

const withOutcomes = (entries: readonly ConnectOutboxEntry[]): ConnectOutboxEntry[] =>
  entries.flatMap((entry) => {
    const outcome = outcomes.get(entry.clientId);
    if (!outcome) return entry;
    const { isGone, attempts, rejectedCode } = outcome;
    return isGone ? [] : { ...entry, attempts, rejectedCode };
  });

const load = async (userId: string): Promise<ConnectOutboxEntry[]> =>
  withOutcomes((await queue.read(userId)).map(fromStored));

/** Somebody else who has signed in meanwhile keeps what she has written. */
async function save(
  userId: string,
  change: (mine: ConnectOutboxEntry[]) => ConnectOutboxEntry[] = (mine) => mine,
): Promise<void> {
  let noted: [clientId: string, outcome: Outcome][] = [];
  await queue.change((mine) => {
    mustStillBe(userId);
    noted = [...outcomes];
    return change(withOutcomes(mine.map(fromStored))).map(toStored);
  }, userId);
  for (const [clientId, outcome] of noted) {
    if (outcomes.get(clientId) === outcome) outcomes.delete(clientId);
  }
}

/** Whether messages are on their way. */
export const outboxFlushProvider = create<{ isFlushing: boolean }>(() => ({ isFlushing: false }));

/** A message of the signed-in person as its conversation shows it. */
export interface PendingMessage extends ConnectOutboxEntry {
  /** An attempt has failed, be it with this message or with one before it. */
  isHeldUp: boolean;
  /** Set once the backend has it. */
  messageId: string | null;
}

/** What has been sent, until its conversation has been read again. */
const sentMessages = new Set<PendingMessage>();

/** The messages that this tab has written, and how many of them the latest pass has seen. */
let written = 0;
let seen = 0;

function mustBeSomebody(): string {
  const userId = userIdOrNull();
  if (!userId) throw new Error('AUTH_REQUIRED');
  return userId;
}

const newEntry = (userId: string, conversationId: string): ConnectOutboxEntry => ({
  clientId: crypto.randomUUID(),
  userId,
  conversationId,
  kind: 'text',
  createdAt: new Date().toISOString(),
  body: '',
  voiceFile: null,
  durationMs: null,
  attempts: 0,
  rejectedCode: null,
});

/** Messages go in the order of their times; one that is written after the clock was put back keeps its place. */
const afterLast = (entry: ConnectOutboxEntry, last: ConnectOutboxEntry | undefined): ConnectOutboxEntry =>
  last && Date.parse(last.createdAt) > Date.parse(entry.createdAt)
    ? { ...entry, createdAt: last.createdAt }
    : entry;

async function enqueue(entry: ConnectOutboxEntry): Promise<ConnectOutboxEntry> {
  await save(entry.userId, (mine) => [...mine, afterLast(entry, mine.at(-1))]);
  written += 1;
  return entry;
}

async function send(entry: ConnectOutboxEntry): Promise<string> {
  const { conversationId, clientId, voiceFile, durationMs } = entry;
  if (isOffline()) throw new TypeError('Failed to fetch');
  // A token that is about to end is renewed first: from here on nobody else can sign in before the request leaves.
  await (await readBackendClient()).accessToken();
  mustStillBe(entry.userId);
  if (entry.kind === 'text') return ConnectService.sendTextMessage(conversationId, entry.body, clientId);
  const bytes = await readEncryptedFile(voiceFile ?? clientId);
  if (!bytes) throw new Refusal('VOICE_FILE_LOST');
  mustStillBe(entry.userId);
  return ConnectService.sendVoiceMessage(conversationId, bytes, durationMs ?? 0, clientId);
}

/** One attempt, and what it means for the entry. */
async function sendOutboxEntry(entry: ConnectOutboxEntry): Promise<OutboxDecision> {
  const attempts = entry.attempts + 1;
  try {
    const messageId = await send(entry);
    sentMessages.add({ ...entry, isHeldUp: false, messageId });
    outcomes.set(entry.clientId, { attempts, rejectedCode: null, isGone: true });
    return 'sent';
  } catch (failure) {
    const rejectedCode = rejectionOf(failure);
    outcomes.set(entry.clientId, { attempts, rejectedCode, isGone: false });
    return rejectedCode ? 'rejected' : 'retryLater';
  }
}

/** Sends what waits, one after the other, also what is written meanwhile. It answers how many have been sent. */
async function runOutboxFlush(replaced: AbortSignal): Promise<number> {
  seen = written;
  const userId = userIdOrNull();
  if (!userId) return 0;
  let sent = 0;
  outboxFlushProvider.setState({ isFlushing: true });
  try {
    // What others have left here goes, even when there is nothing to send.
    await save(userId).catch(() => {});
    for (;;) {
      seen = written;
      const [next] = dueOutboxEntries(await load(userId));
      if (!next || replaced.aborted || userIdOrNull() !== userId) return sent;
      const decision = await sendOutboxEntry(next);
      if (decision === 'sent') sent += 1;
      await save(userId).catch(() => {});
      // Its file goes last: without it the message would count as lost after a restart.
      if (decision === 'sent') await deleteVoice(next.voiceFile);
      if (decision === 'retryLater') return sent;
    }
  } finally {
    outboxFlushProvider.setState({ isFlushing: false });
  }
}

const runPass = oneAtATime('tuvela.connect_outbox', runOutboxFlush);

/** The messages that were written on this phone and that the backend may not have yet. */
export const ConnectOutbox = {
  /** Answers once the message is safe on this phone; `flush` sends it. */
  enqueueText: async (conversationId: string, body: string): Promise<ConnectOutboxEntry> =>
    enqueue({ ...newEntry(mustBeSomebody(), conversationId), body }),

  async enqueueVoice(
    conversationId: string,
    recording: Blob,
    durationMs: number,
  ): Promise<ConnectOutboxEntry> {
    const entry = newEntry(mustBeSomebody(), conversationId);
    const voiceFile = await writeEncryptedFile(entry.clientId, new Uint8Array(await recording.arrayBuffer()));
    try {
      return await enqueue({ ...entry, kind: 'voice', voiceFile, durationMs: Math.trunc(durationMs) });
    } catch (failure) {
      await deleteVoice(voiceFile);
      throw failure;
    }
  },

  /** Whoever asks while messages are being sent waits for the same result, and her own message goes with them. */
  async flush(): Promise<number> {
    let sent = await runPass();
    while (seen < written) sent += await runPass();
    return sent;
  },

  /** Of one conversation, the oldest first; also those that have been sent since it was read last. */
  async pendingFor(conversationId: string): Promise<PendingMessage[]> {
    const userId = userIdOrNull();
    if (!userId) return [];
    const entries = await load(userId);
    const due = dueOutboxEntries(entries);
    const stopped = due.findIndex(({ attempts }) => attempts > 0);
    const isHeldUp = (entry: ConnectOutboxEntry) => stopped >= 0 && due.indexOf(entry) >= stopped;
    const waiting = entries.map((entry) => ({ ...entry, isHeldUp: isHeldUp(entry), messageId: null }));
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

  async discard(clientId: string): Promise<void> {
    const userId = mustBeSomebody();
    const entry = (await load(userId)).find((each) => each.clientId === clientId);
    if (!entry) return;
    const before = outcomes.get(clientId);
    outcomes.set(clientId, { attempts: entry.attempts, rejectedCode: null, isGone: true });
    try {
      await save(userId);
    } catch (failure) {
      if (before) outcomes.set(clientId, before);
      else outcomes.delete(clientId);
      throw failure;
    }
    await deleteVoice(entry.voiceFile);
  },

  /** Runs after each change, also by another tab. */
  onChange: queue.onChange,
};
