import type { CareTaskCategory, CareTaskPriority, CareTaskStatus } from '../../contract/workspace/tasks';
import { Table } from '../engine/table';

/** A stay in a department, from the bed that was given to the discharge; the patient's record has it under the same id. */
export interface Admission {
  id: string;
  patientId: string;
  departmentId: string;
  reason: string;
  status: 'ADMITTED' | 'DISCHARGED' | 'TRANSFERRED' | 'LEFT_AGAINST_ADVICE' | 'DECEASED';
  admittedAt: string;
  /** When it ended, in whatever way. */
  dischargedAt: string | null;
  /** Where the patient lies; a bed is occupied as long as a stay names it. */
  bedId: string | null;
  /** A calendar day. */
  dischargePlannedOn: string | null;
  /** What the administration has noted once the patient had gone. */
  closure: { destination: string; reason: string | null; closedAt: string } | null;
  /** The conditions of the discharge, and what follows. */
  dischargeNote: string | null;
  /** Professionals who have taken the patient in charge during this stay. */
  careUserIds: string[];
}

/** The question of one side whether another takes a patient over. */
export interface TransferRequest {
  id: string;
  /** None for somebody from an emergency whom nobody has identified yet. */
  patientId: string | null;
  fromOrganisationId: string | null;
  toOrganisationId: string;
  toDepartmentId: string | null;
  requestedByUserId: string;
  reason: string;
  status: 'REQUESTED' | 'ACCEPTED' | 'REJECTED';
  /** Why it was refused. */
  note: string | null;
  /** The department that has taken the patient in. */
  admittedTo?: string;
  stayId?: string;
  createdAt: string;
}

/** What a rule has found in a patient's record that nobody should miss. */
export interface ClinicalAlert {
  id: string;
  patientId: string;
  severity: 'URGENT' | 'WARNING';
  why: string;
  raisedAt: string;
  acknowledgedByUserId: string | null;
  note: string | null;
}

/** A piece of work that one professional asks of another, of a department, or of herself. */
export interface CareTask {
  id: string;
  patientId: string | null;
  title: string;
  details: string;
  category: CareTaskCategory;
  priority: CareTaskPriority;
  priorityBasis: string;
  status: CareTaskStatus;
  dueAt: string | null;
  assignedUserId: string | null;
  assignedDepartmentId: string | null;
  createdByUserId: string;
  createdAt: string;
  outcomeNote: string | null;
  notDoneReason: string | null;
}

/** What has happened to a task. Lines are only ever added. */
export interface CareTaskEvent {
  id: string;
  taskId: string;
  action: 'CREATED' | 'STATUS' | 'COMMENT' | 'REASSIGNED' | 'RESCHEDULED' | 'OVERDUE_NOTIFIED' | 'ESCALATED';
  /** None for what the backend did by itself. */
  userId: string | null;
  toStatus: CareTaskStatus | null;
  note: string | null;
  at: string;
}

/** What a nurse leaves to those who take over; validated, it never changes. */
export interface Handoff {
  id: string;
  patientId: string;
  authorUserId: string;
  status: 'DRAFT' | 'VALIDATED';
  periodHours: number;
  /** By section: "state", "vitals", "care_done", "meds_given", "incidents", "todo". */
  content: Record<string, string>;
  createdAt: string;
  validatedAt: string | null;
}

export const createWorkspaceTables = () => ({
  admissions: new Table<Admission>(),
  transferRequests: new Table<TransferRequest>(),
  clinicalAlerts: new Table<ClinicalAlert>(),
  careTasks: new Table<CareTask>(),
  careTaskEvents: new Table<CareTaskEvent>(),
  handoffs: new Table<Handoff>(),
});
