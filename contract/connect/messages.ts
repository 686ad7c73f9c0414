/** In milliseconds. */
export const longestVoiceNote = 300_000;

/** Messages, their attachments and the calls that stand between them. */
export interface MessageProcedures {
  /**
   * The newest first, at most `p_limit`. The cursor is the oldest message that is known, its `created_at` exactly as
   * received. What has been answered counts as read.
   */
  read_conversation: {
    params: { p_conv: string; p_before: string | null; p_before_id: string | null; p_limit: number };
    answer: MessageRow[];
  };
  /** How far the caller's own messages have got. */
  message_states: {
    params: { p_conv: string; p_messages: string[] };
    answer: { message_id: string; state: 'SENT' | 'DELIVERED' | 'READ' }[];
  };
  ack_delivered: { params: { p_conv: string }; answer: null };
  ack_delivered_all: { answer: null };
  /** Answers the message's id; the same client id again answers the message that is already there. */
  send_message: {
    params: {
      p_conv: string;
      /** Null with an attachment. */
      p_body: string | null;
      p_client_message_id: string;
      /** They lie in the bucket "connect-attachments". */
      p_attachments?: SentAttachment[];
    };
    answer: string;
  };
  edit_message: { params: { p_message: string; p_body: string }; answer: null };
  delete_message: { params: { p_message: string }; answer: null };
  /** The reaction is one emoji. */
  react_to_message: { params: { p_message: string; p_reaction: string }; answer: null };
  /** The unread messages of all conversations. */
  my_unread_total: { answer: number | null };

  /** Those that are over, the newest first. */
  conversation_calls: { params: { p_conv: string }; answer: ConversationCall[] | null };
}

export interface MessageRow {
  id: string;
  sender_user_id: string;
  /** Empty for what has only an attachment. */
  body: string;
  /** An instant, with all the digits by which two rows can differ. */
  created_at: string;
  /** "TEXT", "VOICE" or "FILE"; null is a text. */
  message_type: string | null;
  edited_at: string | null;
  /** Withdrawn by its sender. */
  deleted_at: string | null;
}

export type SentAttachment =
  { path: string; kind: 'VOICE'; duration_ms: number } | { path: string; kind: 'IMAGE' };

/** One of the two in a conversation has called the other. */
export interface CallSummary {
  /** Whether the reader called. */
  mine: boolean;
  /** "MISSED", "DECLINED", "BUSY", "FAILED", "ENDED" or another one. */
  status: string;
  /** "VIDEO"; anything else is a call without picture. */
  type: string;
}

export interface ConversationCall extends CallSummary {
  at: string;
  seconds: number | null;
}

export interface MessageTables {
  message_attachments: MessageAttachmentRow;
}

export interface MessageAttachmentRow {
  id: string;
  message_id: string;
  kind: string;
  duration_ms: number | null;
  /** "PENDING", "CLEAN" or "BLOCKED". */
  scan_status: string;
}

export interface MessageRequests {
  /** A link that plays the attachment, for a short time. */
  'GET /attachments/{id}/link': { answer: { url: string } };
}
