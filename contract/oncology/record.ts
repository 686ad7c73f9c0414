/** What a record holds about a cancer. The care team writes it, and the patient tells how the treatment feels. */
export interface OncologyRecordProcedures {
  onco_record_view: { params: OncologyLook; answer: OncologyRecordRow };
  onco_treatment_view: { params: OncologyLook; answer: OncologyTreatmentRow };
  onco_diagnosis_save: {
    params: { p_patient: string; p_id: string | null; p: OncologySheetParams };
    answer: null;
  };
  onco_plan_save: {
    params: { p_patient: string; p_id: string | null; p: TreatmentPlanParams };
    answer: null;
  };
  onco_session_save: {
    params: { p_plan: string; p_id: string | null; p: TreatmentSessionParams };
    answer: null;
  };
  onco_side_effect_report: {
    params: {
      p_patient: string;
      /** 1, 2 or 3 for each effect that is felt. */
      p_effects: Record<string, number>;
      p_note: string | null;
      p_plan: string | null;
    };
    /** How many alerts have reached somebody of the care team. */
    answer: { alerts: number | null };
  };
}

export interface OncologyLook {
  p_patient: string;
  /** Why it is read, in French; the patient can see it. */
  p_purpose: string;
}

export interface OncologyRecordRow {
  details: OncologySheetRow[] | null;
  plans: TreatmentPlanRow[] | null;
  /** Self-reported. */
  assessments: { title: string; message: string; created_at: string }[] | null;
  diagnoses: RecordDiagnosisRow[] | null;
  /** How many diagnoses of the record aren't listed, because nobody has given them a code. */
  uncoded_diagnoses: number | null;
  imaging_orders: { tests: string[] | null; ordered_at: string }[] | null;
  imaging_documents: { title: string; recorded_at: string }[] | null;
  specialist_reports: { practitioner: string; specialty: string | null; signed_at: string }[] | null;
}

/** A cancer as the doctor has established it. */
export interface OncologySheetRow {
  id: string;
  cancer_site: string;
  histology: string | null;
  stage_system: string | null;
  stage: string | null;
  /** A calendar day. */
  diagnosed_on: string | null;
  notes: string | null;
  /** The diagnosis of the record that it belongs to. */
  diagnosis_id: string | null;
  recorded_by: string | null;
}

export interface OncologySheetParams {
  cancer_site: string;
  histology: string;
  stage_system: string;
  stage: string;
  notes: string;
  diagnosis_id: string | null;
  diagnosed_on: string | null;
  /** Takes the sheet out of the record's lists; it is kept, marked as such. */
  entered_in_error?: true;
}

export interface RecordDiagnosisRow {
  id: string;
  label: string;
  code: string | null;
  /** "ICD11", or another one for the tenth revision. */
  code_system: string | null;
  /** "CONFIRMED", or another one while it is suspected. */
  certainty: string | null;
  recorded_at: string;
}

export const treatmentModalities = [
  'CHEMOTHERAPY',
  'RADIOTHERAPY',
  'SURGERY',
  'IMMUNOTHERAPY',
  'HORMONE_THERAPY',
  'TARGETED_THERAPY',
  'PALLIATIVE_CARE',
  'OTHER',
] as const;
export type TreatmentModality = (typeof treatmentModalities)[number];
export const treatmentPlanStatuses = ['PLANNED', 'ACTIVE', 'COMPLETED', 'STOPPED'] as const;
export type TreatmentPlanStatus = (typeof treatmentPlanStatuses)[number];
export const treatmentSessionStatuses = ['SCHEDULED', 'DONE', 'MISSED', 'CANCELLED'] as const;
export type TreatmentSessionStatus = (typeof treatmentSessionStatuses)[number];

export interface TreatmentPlanRow {
  id: string;
  modality: string;
  title: string;
  description: string | null;
  status: string;
  /** Calendar days. */
  start_on: string | null;
  end_on: string | null;
  author: string | null;
  sessions: TreatmentSessionRow[] | null;
}

export interface TreatmentPlanParams {
  modality: string;
  title: string;
  description: string;
  status: string;
  start_on: string | null;
  end_on: string | null;
}

export interface TreatmentSessionRow {
  id: string;
  scheduled_at: string;
  place: string | null;
  status: string;
  notes: string | null;
}

export interface TreatmentSessionParams {
  scheduled_at: string;
  place: string;
  notes: string;
  status: string;
}

export interface OncologyTreatmentRow {
  plans: TreatmentPlanRow[] | null;
  side_effects: SideEffectReportRow[] | null;
  /** What a patient is asked about. */
  effect_fields: SideEffectField[] | null;
}

/** How strongly a side effect can be felt; 0 is not at all. */
export const strongestEffect = 3;
/** In characters. */
export const longestEffectNote = 2000;

export interface SideEffectReportRow {
  effects: Record<string, number> | null;
  reported_at: string;
  note: string | null;
  alerts: number | null;
}

export interface SideEffectField {
  field: string;
  fr: string;
  en: string;
}
