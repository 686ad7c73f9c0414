import type { ConversationContext } from '../../contract/connect/conversations';
import type { NotificationCategory } from '../../contract/connect/notification_category';
import type { NotificationTitleKey } from '../../contract/connect/notification_title_key';
import { Table } from '../engine/table';

export interface Conversation {
  id: string;
  context: ConversationContext;
  subject: string;
  status: 'OPEN' | 'CLOSED';
  /** Whom it is about, when it is about a patient. */
  patientId: string | null;
  createdAt: string;
}

/** Somebody who takes part in a conversation. */
export interface ConversationMember {
  id: string;
  conversationId: string;
  userId: string;
  joinedAt: string;
  /** When the relation or the consent ended. The conversation stays in the list and can't be opened. */
  leftAt: string | null;
}

export interface Message {
  id: string;
  conversationId: string;
  senderUserId: string;
  type: 'TEXT' | 'VOICE' | 'FILE';
  /** Empty for what has only an attachment. */
  body: string;
  /** By this the sender's phone names the message; sent again, it is still the same one. */
  clientMessageId: string | null;
  /** The members whose phones have it, and those who have seen it. */
  deliveredTo: string[];
  readBy: string[];
  createdAt: string;
  editedAt: string | null;
  /** The row stays when its message is withdrawn. */
  deletedAt: string | null;
}

export interface MessageAttachment {
  id: string;
  messageId: string;
  kind: 'VOICE' | 'IMAGE';
  /** In the bucket "connect-attachments". */
  path: string;
  durationMs: number | null;
  /** Until then nobody gets the file; afterwards nobody does who would catch something. */
  scannedAt: string;
  isMalware: boolean;
}

/** A case that professionals discuss in a conversation; the id is the conversation's. */
export interface CaseConference {
  id: string;
  ownerUserId: string;
  description: string;
  scheduledAt: string | null;
}

/** A patient is asked whether a conference may see her record. */
export interface ConferenceConsent {
  id: string;
  conferenceId: string;
  patientId: string;
  requestedByUserId: string;
  purpose: string;
  status: 'PENDING' | 'ACCEPTED' | 'DECLINED' | 'WITHDRAWN';
  createdAt: string;
}

/** What a user is told in the application. */
export interface Notification {
  id: string;
  userId: string;
  category: NotificationCategory;
  priority: 'normal' | 'urgent' | 'critical';
  titleKey: NotificationTitleKey;
  payload: Record<string, string>;
  createdAt: string;
  readAt: string | null;
}

export const createConnectTables = () => ({
  notifications: new Table<Notification>(),
  conversations: new Table<Conversation>(),
  conversationMembers: new Table<ConversationMember>(),
  messages: new Table<Message>(),
  messageAttachments: new Table<MessageAttachment>(),
  caseConferences: new Table<CaseConference>(),
  conferenceConsents: new Table<ConferenceConsent>(),
});
