import { Table } from '../engine/table';

export interface Appointment {
  id: string;
  patientId: string;
  practitionerUserId: string;
  mode: 'VIDEO' | 'AUDIO' | 'IN_PERSON';
  /** "pending" waits for the patient to agree to another time, "accepted" for them to confirm theirs. */
  status: 'requested' | 'pending' | 'accepted' | 'confirmed' | 'cancelled' | 'completed' | 'no_show';
  startsAt: string;
  reason: string | null;
  /** Asked for at once instead of booked. */
  immediate: boolean;
  /** When the professional opened the consultation. */
  startedAt: string | null;
  createdAt: string;
}

export const createAppointmentTables = () => ({
  appointments: new Table<Appointment>(),
});
