import { Table } from '../engine/table';

/** Somebody of age asks for the record that her parents had opened. */
export interface MajorityClaim {
  id: string;
  userId: string;
  patientId: string;
  status: 'PENDING' | 'ACCEPTED' | 'REJECTED';
  reason: string | null;
  createdAt: string;
}

export const createFamilyTables = () => ({ majorityClaims: new Table<MajorityClaim>() });
