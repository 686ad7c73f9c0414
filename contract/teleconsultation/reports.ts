import type { Verdict } from '../refusal_code';

/** What a consultation leaves behind, and how its report comes about. */
export interface ReportProcedures {
  /** What came of a patient's consultations, the newest first; others than their side see only what is open to them. */
  patient_consultations: { params: { p_patient: string }; answer: PatientConsultation[] | null };
  /** Every call is a look that the patient can see; so is a refused one. */
  get_transcript: {
    params: { p_transcript: string; p_purpose: ReadingPurpose };
    answer: TranscriptRow | RefusedItem | null;
  };
  get_report: {
    params: { p_report: string; p_purpose: ReadingPurpose };
    answer: ConsultationReportRow | RefusedItem | null;
  };

  /** The one report of a consultation: the first call creates it, later ones answer it as it stands. */
  start_report_draft: { params: { p_appointment: string }; answer: ReportDraftRow | null };
  /** Sections that are left out are empty from then on. */
  save_report_draft: {
    params: { p_draft: string; p_content: ReportContent; p_working_text: string };
    answer: null;
  };
  sign_report: { params: { p_draft: string }; answer: null };
  similar_cases: { params: { p_symptoms: string }; answer: SimilarCasesRow | null };
  my_consultation_reports: { answer: MyReportRow[] | null };
}

export interface ReportRequests {
  /** Proposes texts for some or all sections, from the professional's working copy of the transcript. */
  'POST /appointments/{id}/report-draft/ai': { answer: { content: ReportContent | null } };
}

export type ReadingPurpose = 'READ' | 'DOWNLOAD';

/** By section: "motif", "symptomes", "diagnostic", "traitement", "conseils", "suivi". */
export type ReportContent = Record<string, string>;

type RefusedItem = Extract<Verdict, { ok: false }>;

export interface PatientConsultation {
  date: string;
  mode: string | null;
  practitioner: string | null;
  duration_s: number | null;
  transcribed: boolean;
  transcript_id: string | null;
  report_id: string | null;
}

export interface TranscriptRow {
  ok: true;
  practitioner: string;
  started_at: string;
  duration_s: number | null;
  /** Made by the test engine. */
  is_simulated: boolean;
  /** None as long as the consultation goes on. */
  seal: { sealed: boolean; intact: boolean; sha256: string } | null;
  segments: TranscriptSegmentRow[];
}

export interface TranscriptSegmentRow {
  /** "SPEECH", or another one for something that happened, such as a pause. */
  kind: string;
  /** "PRACTITIONER", "REPRESENTATIVE" or another one for the patient. */
  speaker: string | null;
  text: string;
}

export interface ConsultationReportRow {
  ok: true;
  practitioner: string;
  practitioner_specialty: string | null;
  practitioner_license: string | null;
  signed_at: string;
  patient_name: string | null;
  patient_birth_date: string | null;
  consultation_at: string;
  consultation_mode: string | null;
  content: ReportContent | null;
  sha256: string;
  /** Whether the text is still the one that was signed. */
  intact: boolean;
  ai_assisted: boolean;
  transcript_id: string | null;
}

export interface ReportDraftRow {
  id: string;
  /** "SIGNED" once it can't be changed any more. */
  status: string | null;
  ai_assisted: boolean;
  /** The professional's own copy of the transcript. */
  working_text: string | null;
  content: ReportContent | null;
}

/** Of other patients, who can't be recognised. */
export interface SimilarCasesRow {
  /** Whether there are so many that showing them gives nobody away. */
  enough: boolean;
  cases: SimilarCaseRow[] | null;
}

export interface SimilarCaseRow {
  diagnostic: string | null;
  symptomes: string | null;
  traitement: string | null;
  age_band: string | null;
  year: number | null;
}

export interface MyReportRow {
  /** "SIGNED" or "DRAFT". */
  kind: string;
  patient: string | null;
  at: string | null;
  id: string;
  appointment_id: string | null;
}
