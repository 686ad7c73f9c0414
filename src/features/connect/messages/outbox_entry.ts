import type { RefusalCode } from '../../../../contract/refusal_code';
import { fieldsOf, type JsonMap } from '../../../core/backend/json_map';
import type { WrittenMoment } from '../../../core/offline/written_moment';

/** The backend refuses a longer text. */
export const longestMessage = 4_000;

export type OutboxKind = 'text' | 'voice';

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
  /** What is known of the clock by which it was dated. */
  written: WrittenMoment;
}

/** Phones that are updated hold entries of this form: its names and their order stay. */
export interface StoredEntry extends WrittenMoment {
  client_id: string;
  user_id: string;
  conversation_id: string;
  kind: OutboxKind;
  created_at: string;
  body: string;
  voice_file?: string;
  duration_ms?: number;
  /** Of the text that says when a voice message was recorded, should it wait for long. */
  time_id?: string;
  attempts: number;
  rejected_code?: string;
}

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
    durationMs: duration == null ? null : Math.trunc(duration),
    attempts: Math.trunc(fields.number('attempts') ?? 0),
    rejectedCode: fields.text('rejected_code'),
    written: stored._unproven === undefined ? {} : { _unproven: stored._unproven },
  };
}

/** Refusals that another attempt wouldn't change. */
export const rejectedOutboxCodes: ReadonlySet<string> = new Set<RefusalCode | 'VOICE_FILE_LOST'>([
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
