import type { CallStatus, CallType } from '../../contract/calls';
import type { NotificationTitleKey } from '../../contract/connect/notification_title_key';
import type { PushDataMessage, PushNotification } from '../../contract/connect/push';
import { Table } from '../engine/table';

export type ConversationContext =
  | 'PATIENT_CARE'
  | 'PRIVATE_DOCTOR'
  | 'CARE_TEAM'
  | 'PROFESSIONAL_ADVICE'
  | 'CONSULTATION'
  | 'PRESCRIPTION'
  | 'PHARMACY'
  | 'LABORATORY'
  | 'INSURANCE'
  | 'FACILITY'
  | 'FACILITY_STAFF'
  | 'EMERGENCY'
  | 'DIRECTORY_INQUIRY'
  | 'SUPPORT';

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

export interface Call {
  id: string;
  conversationId: string;
  callerUserId: string;
  type: CallType;
  status: CallStatus;
  /** By this the caller's phone names the call; asked for again, it is still the same one. */
  clientCallId: string | null;
  startedAt: string;
  acceptedAt: string | null;
  /** How long the two have talked. */
  seconds: number | null;
  endReason: 'CALLER_CANCELLED' | null;
}

/** One of the two in a call. */
export interface CallParticipant {
  id: string;
  callId: string;
  userId: string;
  role: 'CALLER' | 'CALLEE';
  response: 'ACCEPTED' | 'DECLINED' | null;
  /** On which of her phones she has answered. */
  answeredInSession: string | null;
  /** Since when a phone of hers rings. */
  rangAt: string | null;
  /** When she went into the call's room. */
  joinedAt: string | null;
  /** When her phone last asked how the call goes, to some seconds. */
  seenAt: string;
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

/** What the operator has switched; there is one row, or none as long as everything works. */
export interface CallSettings {
  id: string;
  hasProvider: boolean;
  /** Whether professionals answer only after a sign-in with their second factor. */
  asksSecondFactor: boolean;
}

/** Whether somebody takes calls; the id is the user's. Whoever has no row does. */
export interface CallAvailability {
  id: string;
  /** Null for who doesn't let others know. */
  isAvailable: boolean | null;
}

/** What push messages may show of somebody's messages; the id is the user's. */
export interface NotificationDisplay {
  id: string;
  showsMessagePreview: boolean;
}

/** What a user is told in the application. */
export interface Notification {
  id: string;
  userId: string;
  category: string;
  priority: 'normal' | 'urgent' | 'critical';
  titleKey: NotificationTitleKey;
  payload: Record<string, string>;
  createdAt: string;
  readAt: string | null;
}

/** A phone that gets push messages; the id is the token by which it is reached. */
export interface PushPhone {
  id: string;
  userId: string;
  sessionId: string;
}

/** A push message to somebody's phones; the id is its "notification_id". */
export interface PushMessage {
  id: string;
  userId: string;
  data: PushDataMessage;
  /** What a phone shows by itself. */
  notification?: PushNotification;
  sentAt: string;
  /** The phones that haven't fetched it yet. */
  waitingFor: string[];
}

/** What a phone has sent back to a push message, whether it was let in or not. */
export interface PushAnswer {
  id: string;
  request: 'RINGING' | 'REPLY';
  /** As the phone has named it; there may be no such message. */
  pushMessageId: string | null;
  text: string | null;
  status: string;
  receivedAt: string;
}

export const createConnectTables = () => ({
  notifications: new Table<Notification>(),
  conversations: new Table<Conversation>(),
  conversationMembers: new Table<ConversationMember>(),
  messages: new Table<Message>(),
  messageAttachments: new Table<MessageAttachment>(),
  caseConferences: new Table<CaseConference>(),
  conferenceConsents: new Table<ConferenceConsent>(),
  calls: new Table<Call>(),
  callParticipants: new Table<CallParticipant>(),
  callSettings: new Table<CallSettings>(),
  callAvailabilities: new Table<CallAvailability>(),
  notificationDisplays: new Table<NotificationDisplay>(),
  pushPhones: new Table<PushPhone>(),
  pushMessages: new Table<PushMessage>(),
  pushAnswers: new Table<PushAnswer>(),
});
