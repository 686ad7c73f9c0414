/** In characters. */
export const longestTaskTitle = 200;

/** The work that professionals ask of each other, most of it for one patient. */
export interface TaskProcedures {
  /** Of one patient, what is asked of the caller, or what she has asked for. */
  my_task_board: {
    params: { p_scope: 'MINE' | 'CREATED' } | { p_scope: 'PATIENT'; p_patient: string };
    answer: CareTaskRow[] | null;
  };
  care_task_history: { params: { p_task: string }; answer: CareTaskHistoryRow };
  /** Colleagues to whom a task can be given. */
  task_assignees: { answer: NamedRow[] | null };
  my_departments: { answer: NamedRow[] | null };
  create_care_task: { params: { p: NewCareTask }; answer: null };
  set_care_task_status: {
    params: { p_task: string; p_status: CareTaskStatus; p_note: string | null };
    answer: null;
  };
  comment_care_task: { params: { p_task: string; p_note: string }; answer: null };
  /** What is null stays as it is. */
  reassign_care_task: {
    params: { p_task: string; p_user: string | null; p_due: string | null; p_note: string | null };
    answer: null;
  };
}

export type CareTaskStatus = 'PLANNED' | 'IN_PROGRESS' | 'DONE' | 'NOT_DONE' | 'CANCELLED';

export const isOpenTask = (status: CareTaskStatus): boolean =>
  status === 'PLANNED' || status === 'IN_PROGRESS';

export type CareTaskPriority = 'ROUTINE' | 'PRIORITY' | 'URGENT';
export type CareTaskCategory =
  'CARE' | 'MEDICATION' | 'VITALS' | 'OBSERVATION' | 'FOLLOW_UP' | 'LAB' | 'TRANSPORT' | 'ADMIN' | 'OTHER';
export type CareTaskEventAction =
  'CREATED' | 'STATUS' | 'COMMENT' | 'REASSIGNED' | 'RESCHEDULED' | 'OVERDUE_NOTIFIED' | 'ESCALATED';

export interface NamedRow {
  id: string;
  name: string;
}

export interface NewCareTask {
  patient_id: string | null;
  title: string;
  details: string;
  category: CareTaskCategory;
  priority: CareTaskPriority;
  /** The protocol or instruction for a raised priority. */
  priority_basis: string;
  due_at: string | null;
  /** Without a person and a department the task is the author's own. */
  assigned_user_id: string | null;
  assigned_department_id: string | null;
}

export interface CareTaskRow {
  id: string;
  title: string;
  details: string | null;
  category: CareTaskCategory;
  status: CareTaskStatus;
  priority: CareTaskPriority;
  priority_basis: string | null;
  due_at: string | null;
  overdue: boolean;
  /** The names of people and of the department. */
  patient: string | null;
  assigned_to: string | null;
  department: string | null;
  created_by_name: string;
  created_at: string;
  /** Given to the caller, or by her. */
  mine: boolean;
  created_by_me: boolean;
  outcome_note: string | null;
  /** Why it wasn't done, or was called off. */
  not_done_reason: string | null;
}

export interface CareTaskHistoryRow {
  task: CareTaskRow;
  events: CareTaskEventRow[] | null;
}

export interface CareTaskEventRow {
  action: CareTaskEventAction;
  /** The new status. */
  to: CareTaskStatus | null;
  at: string;
  by: string | null;
  note: string | null;
}
