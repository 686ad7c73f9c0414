export interface WorklistProcedures {
  /** Everything that waits for the professional, the most urgent first. */
  professional_worklist: { answer: WorklistRow[] };
}

export type WorklistKind =
  | 'EMERGENCY'
  | 'EMERGENCY_IN_PROGRESS'
  | 'CRITICAL_LAB_RESULT'
  | 'SPECIMEN_RECOLLECT'
  | 'SPECIMEN_REJECTED'
  | 'MEASUREMENT_ALERT'
  | 'ADHERENCE_ALERT'
  | 'ADVERSE_EVENT'
  | 'SUBSTITUTION_REQUEST'
  | 'TRANSFER_REQUEST';

export interface WorklistRow {
  kind: WorklistKind;
  /** Of the emergency, alert, result, report or transfer. */
  item_id: string;
  patient_id: string | null;
  patient_label: string | null;
  severity: string;
  created_at: string;
  /** What each kind has of its own, such as the distance to an emergency. */
  detail: Record<string, unknown> | null;
}
