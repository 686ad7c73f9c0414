import type { PushDataMessage, PushNotification } from '../../contract/connect/push';
import { Table } from '../engine/table';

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
  /** The sessions on those phones: only they may answer. */
  sessionIds: string[];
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

/** What push messages may show of somebody's messages; the id is the user's. */
export interface NotificationDisplay {
  id: string;
  showsMessagePreview: boolean;
}

export const createPushTables = () => ({
  pushPhones: new Table<PushPhone>(),
  pushMessages: new Table<PushMessage>(),
  pushAnswers: new Table<PushAnswer>(),
  notificationDisplays: new Table<NotificationDisplay>(),
});
