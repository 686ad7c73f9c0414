import { Table } from '../engine/table';

/** A declared maintenance; there is one row or none. */
export interface Maintenance {
  id: string;
  messageFr: string;
  messageEn: string;
  until: string | null;
}

export const createHomeTables = () => ({ maintenance: new Table<Maintenance>() });
