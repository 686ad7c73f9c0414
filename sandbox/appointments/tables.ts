import type { AppointmentStatus, ConsultationMode } from '../../contract/appointments';
import { Table } from '../engine/table';

export interface Appointment {
  id: string;
  patientId: string;
  practitionerUserId: string;
  mode: ConsultationMode;
  /** "pending" waits for the patient to agree to another time, "accepted" for them to confirm theirs. */
  status: AppointmentStatus;
  startsAt: string;
  reason: string | null;
  /** Asked for at once instead of booked. */
  immediate: boolean;
  /** When the professional opened the consultation. */
  startedAt: string | null;
  createdAt: string;
}

/** A part of the week in which a professional consults, in her own time. */
export interface ConsultationPeriod {
  id: string;
  userId: string;
  /** 1 is Monday, 7 is Sunday. */
  weekday: number;
  start: string;
  end: string;
  facility: string | null;
  /** None when every mode will do. */
  modes: ConsultationMode[];
}

export const createAppointmentTables = () => ({
  consultationPeriods: new Table<ConsultationPeriod>(),
  appointments: new Table<Appointment>(),
});
