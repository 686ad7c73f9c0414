export interface ReportProcedures {
  /** What came of a patient's consultations, the newest first. */
  patient_consultations: { params: { p_patient: string }; answer: PatientConsultationRow[] | null };
}

export interface PatientConsultationRow {
  date: string;
  mode: string | null;
  practitioner: string | null;
  duration_s: number | null;
  transcribed: boolean;
  transcript_id: string | null;
  report_id: string | null;
}
