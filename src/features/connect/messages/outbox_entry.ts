import type { RefusalCode } from '../../../../contract/refusal_code';
import { fieldsOf, type JsonMap } from '../../../core/backend/json_map';
import { queryFailureMessage } from '../../../core/errors/app_error';

export type OutboxKind = 'text' | 'voice';
/** What has become of one attempt; after "retryLater" nothing more is tried for now. */
export type OutboxDecision = 'sent' | 'retryLater' | 'rejected';

/** A message that waits on this phone. */
export interface ConnectOutboxEntry {
  /** By this the backend knows the message again; a voice message's file has the same name. */
  clientId: string;
  userId: string;
  conversationId: string;
  kind: OutboxKind;
  createdAt: string;
  /** Empty for a voice message. */
  body: string;
  voiceFile: string | null;
  durationMs: number | null;
  attempts: number;
  /** Why the backend will never take it. */
  rejectedCode: string | null;
}

/** Phones that are updated hold entries of this form: its names and their order stay. */
export interface StoredEntry {
  client_id: string;
  user_id: string;
  conversation_id: string;
  kind: OutboxKind;
  created_at: string;
  body: string;
  voice_file?: string;
  duration_ms?: number;
  attempts: number;
  rejected_code?: string;
}

export const toStored = (entry: ConnectOutboxEntry): StoredEntry => ({
  client_id: entry.clientId,
  user_id: entry.userId,
  conversation_id: entry.conversationId,
  kind: entry.kind,
  created_at: entry.createdAt,
  body: entry.body,
  ...(entry.voiceFile !== null && { voice_file: entry.voiceFile }),
  ...(entry.durationMs !== null && { duration_ms: entry.durationMs }),
  attempts: entry.attempts,
  ...(entry.rejectedCode !== null && { rejected_code: entry.rejectedCode }),
});

export function fromStored(stored: StoredEntry): ConnectOutboxEntry {
  const fields = fieldsOf<StoredEntry>(stored as unknown as JsonMap);
  const duration = fields.number('duration_ms');
  return {
    clientId: fields.requiredText('client_id'),
    userId: fields.requiredText('user_id'),
    conversationId: fields.requiredText('conversation_id'),
    kind: stored.kind === 'voice' ? 'voice' : 'text',
    createdAt: fields.requiredText('created_at'),
    body: fields.text('body') ?? '',
    voiceFile: fields.text('voice_file'),
    durationMs: duration === null ? null : Math.trunc(duration),
    attempts: Math.trunc(fields.number('attempts') ?? 0),
    rejectedCode: fields.text('rejected_code'),
  };
}

/** What may still be sent, the oldest first. */
export const dueOutboxEntries = (entries: readonly ConnectOutboxEntry[]): ConnectOutboxEntry[] =>
  entries
    .filter((entry) => entry.rejectedCode === null)
    .sort((one, other) => Date.parse(one.createdAt) - Date.parse(other.createdAt));

/** Refusals that another attempt wouldn't change. */
const rejectedOutboxCodes: ReadonlySet<string> = new Set<RefusalCode | 'VOICE_FILE_LOST'>([
  'FORBIDDEN',
  'CONVERSATION_CLOSED',
  'BLOCKED',
  'EMPTY_MESSAGE',
  'INVALID_REPLY',
  'TOO_MANY_ATTACHMENTS',
  'ATTACHMENT_TYPE_NOT_ALLOWED',
  'ATTACHMENT_TOO_LARGE',
  'ATTACHMENT_FILE_NOT_FOUND',
  'ATTACHMENT_METADATA_MISSING',
  'VOICE_DURATION_INVALID',
  'VOICE_FILE_LOST',
]);

/** The code with which the backend's messages begin. */
export const outboxErrorCode = (message: string): string | null =>
  /^[A-Z][A-Z0-9_]{2,60}/.exec(message.trim())?.[0] ?? null;

const storageCodes: Readonly<Record<string, RefusalCode>> = {
  '413': 'ATTACHMENT_TOO_LARGE',
  '415': 'ATTACHMENT_TYPE_NOT_ALLOWED',
};

/** The code that refuses a message for good; null when it is worth another attempt. */
export function rejectionOf(failure: unknown): string | null {
  const isStorage = typeof failure === 'object' && failure !== null && '__isStorageError' in failure;
  const code = isStorage
    ? storageCodes[String((failure as { statusCode?: unknown }).statusCode)]
    : outboxErrorCode(queryFailureMessage(failure) ?? '');
  return code && rejectedOutboxCodes.has(code) ? code : null;
}
