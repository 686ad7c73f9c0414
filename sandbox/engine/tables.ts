import { Table } from './table';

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

/** There is one row, or none while the clock tells the real time. */
export interface ClockMove {
  id: string;
  days: number;
}

export const createEngineTables = () => ({
  clockMoves: new Table<ClockMove>(),
  outbox: new Table<OutgoingMessage>(),
  storedFiles: new Table<StoredFile>(),
});
