/** What has happened to patients, and who has seen it. An alert that somebody has acknowledged leaves every list. */
export interface AlertProcedures {
  my_alert_center: { answer: ClinicalAlertRow[] | null };
  acknowledge_critical_result: { params: Acknowledgement; answer: null };
  acknowledge_adherence_alert: { params: Acknowledgement; answer: null };
  acknowledge_measurement_alert: { params: Acknowledgement & { p_resolve: boolean }; answer: null };
  /** For alerts of every other kind. */
  acknowledge_clinical_alert: { params: Acknowledgement & { p_resolve: boolean }; answer: null };
  /** What a professional says to a side effect that a patient has reported. */
  review_adverse_event: { params: { p_report: string; p_note: string }; answer: null };
}

export interface Acknowledgement {
  p_alert: string;
  p_note: string | null;
}

export interface ClinicalAlertRow {
  id: string;
  kind: 'MEASUREMENT' | 'ADHERENCE' | 'CRITICAL_RESULT' | 'CLINICAL_RULE';
  /** "URGENT", "CRITICAL" or a lower one. */
  severity: string;
  patient: string | null;
  patient_id: string | null;
  raised_at: string;
  why: string | null;
  escalation_level: number | null;
}
