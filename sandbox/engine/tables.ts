import type { NotificationTitleKey } from '../../contract/connect/notification_title_key';
import { Table } from './table';

/** A declared maintenance; there is one row or none. */
export interface Maintenance {
  id: string;
  messageFr: string;
  messageEn: string;
  until: string | null;
}

/** A mail or an SMS that would have been sent. */
export interface OutgoingMessage {
  id: string;
  channel: 'EMAIL' | 'SMS';
  to: string;
  text: string;
  /** Without the address of this server. */
  link: string | null;
  code: string | null;
  sentAt: string;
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

export interface StoredFile {
  id: string;
  bucket: string;
  path: string;
  ownerId: string;
  contentType: string;
  size: number;
  cacheControl: string;
  createdAt: string;
}

export const createPlatformTables = () => ({
  maintenance: new Table<Maintenance>(),
  outbox: new Table<OutgoingMessage>(),
  notifications: new Table<Notification>(),
  storedFiles: new Table<StoredFile>(),
});
