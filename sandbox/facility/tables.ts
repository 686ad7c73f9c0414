import type { SettableBedState } from '../../contract/facility/beds';
import type { PlannedAdmissionStatus } from '../../contract/facility/stays';
import { Table } from '../engine/table';

export interface Room {
  id: string;
  departmentId: string;
  building: string | null;
  name: string;
}

/** A registered bed. Whether somebody lies in it is known from the stays. */
export interface Bed {
  id: string;
  roomId: string;
  label: string;
  /** What it is while nobody lies in it. */
  state: SettableBedState | 'RESERVED';
  /** Why it is unavailable. */
  note: string | null;
  /** Since when it is so, or has been occupied. */
  since: string;
}

/** Somebody who is expected. It names no record, and no stay comes of it by itself. */
export interface PlannedAdmission {
  id: string;
  departmentId: string;
  patientLabel: string;
  plannedFor: string;
  adminNote: string | null;
  /** The bed that is kept for her. */
  bedId: string | null;
  status: PlannedAdmissionStatus;
  statusReason: string | null;
  createdAt: string;
}

/** What the managers of a facility have been reminded of; the id says of what. */
export interface FacilityReminder {
  id: string;
  sentAt: string;
}

export const createFacilityTables = () => ({
  rooms: new Table<Room>(),
  beds: new Table<Bed>(),
  plannedAdmissions: new Table<PlannedAdmission>(),
  facilityReminders: new Table<FacilityReminder>(),
});
