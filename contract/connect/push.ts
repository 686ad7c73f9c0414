/** Push messages, and what a phone sends back on its own: without a session, but with the message's signature. */

export interface PushProcedures {
  register_push_token: { params: { p_token: string }; answer: null };
}

export interface PushRequests {
  'POST /calls/ringing': { body: { notification_id: string; sig: string }; answer: null };
  'POST /calls/reply': {
    body: { notification_id: string | null; sig: string | null; text: string };
    answer: { status: ReplyStatus };
  };
}

export type ReplyStatus = 'SENT' | 'FORBIDDEN' | 'MFA_REQUIRED' | 'NOT_SIGNED_IN';

/** A push message as the push service hands it to a phone. */
export interface PushPayload {
  data?: PushDataMessage;
  /** What the phone shows by itself, where the kind of the message asks for nothing else. */
  notification?: PushNotification;
}

export interface PushNotification {
  title?: string;
  body?: string;
}

/** Which keys there are depends on the kind; a phone counts on none of them. */
export interface PushDataMessage {
  /** "CALL_INCOMING", "CALL_MISSED" or "MESSAGE"; others may be added. */
  kind?: string;
  call_id?: string;
  /** "VIDEO"; anything else is a call without picture. */
  call_type?: string;
  caller_name?: string;
  conversation_id?: string;
  sender_name?: string;
  /** What somebody has written, or a neutral sentence where its reader wants no more to be seen. */
  body?: string;
  /** "en"; anything else is French. */
  locale?: string;
  notification_id?: string;
  /** Opens "/calls/ringing". */
  ring_sig?: string;
  /** Opens "/calls/reply", once. */
  reply_sig?: string;
}
