/** In characters. */
export const longestDocumentTitle = 120;
/** How long a medical card's code can be read; in minutes. */
export const cardCodeValidFor = 15;
/** Before the secret of a medical card's code. */
export const cardPrefix = 'TUVELA:CARD:';

/** What somebody adds to a record from outside. */
export const medicalDocumentTypes = [
  'PRESCRIPTION_EXTERNAL',
  'LAB_REPORT_EXTERNAL',
  'IMAGING',
  'REPORT',
  'CERTIFICATE',
  'OTHER',
] as const;
export type MedicalDocumentType = (typeof medicalDocumentTypes)[number];

export interface RecordProcedures {
  /** The signed-in person's own record. */
  record_overview: { answer: RecordOverviewRow };
  /** The newest first, from behind the row with that instant and id on. */
  read_patient_timeline: { params: TimelineParams; answer: TimelineRow[] };
  /** The code of the medical card. */
  create_record_share: { params: { p_minutes: number }; answer: { qr: string; expires_at: string } };
  open_record_share: { params: { p_qr: string }; answer: SharedCardRow };
  /** Null stands for the person's own record. */
  my_medical_documents: { params: { p_patient: string | null }; answer: MedicalDocumentRow[] | null };
  add_medical_document: { params: MedicalDocumentParams; answer: null };
  add_covid_test: { params: CovidTestParams; answer: null };
}

export interface RecordOverviewRow {
  patient_id: string;
  record_number: string | null;
  full_name: string | null;
  /** A calendar day. */
  date_of_birth: string | null;
  age: number | null;
  sex: string | null;
  blood_group: string | null;
  blood_group_verified: boolean;
  emergency_contact: EmergencyContactRow | null;
  /** In the bucket "profile-photos". */
  photo_path: string | null;
  phone: string | null;
  zone_label: string | null;
  address_detail: string | null;
  address_line: string | null;
  height_cm: number | null;
  weight: { kg: number; at: string } | null;
  allergies: AllergyRow[] | null;
  conditions: { label: string; since: string | null; source: string }[] | null;
  treatments: { name: string | null; strength: string | null; dose: string | null }[] | null;
  insurance: InsuranceRow[] | null;
  external_coverages: { name: string; member_number: string | null }[] | null;
  hospitalizations: HospitalStayRow[] | null;
  covid_tests: CovidTestRow[] | null;
  vaccinations: VaccinationRow[] | null;
  history: { label: string; category: string; start: string | null; source: string }[] | null;
}

export interface EmergencyContactRow {
  name: string | null;
  relation: string | null;
  phone: string | null;
  address: string | null;
}

export interface AllergyRow {
  substance: string;
  category: string;
  reaction: string | null;
  /** "CONFIRMED" once a professional has said so. */
  verification: string | null;
  source: string;
}

export interface InsuranceRow {
  insurer: string | null;
  member_number: string | null;
  policy_number: string | null;
  status: string | null;
}

export interface HospitalStayRow {
  reason: string;
  facility: string | null;
  admitted_at: string;
  discharged_at: string | null;
  source: string;
}

export interface CovidTestRow {
  result: 'POSITIVE' | 'NEGATIVE';
  tested_on: string;
  hospitalized: boolean | null;
  facility: string | null;
}

export interface VaccinationRow {
  name: string;
  dose: string | null;
  on: string;
  verification: string | null;
}

export interface TimelineParams {
  p_patient: string;
  /** Stands in the log that the patient can read. */
  p_purpose: string;
  /** The instant of the last row, as it was received. */
  p_before: string | null;
  p_limit: number;
  p_before_id: string | null;
}

/** Who stands behind an entry of a record. */
export type EntrySource = 'CLINICIAN' | 'PATIENT_REPORTED' | 'IMPORTED_DOCUMENT' | 'EMERGENCY_PROVISIONAL';

export type TimelineEntryType =
  | 'ENCOUNTER'
  | 'DIAGNOSIS'
  | 'SYMPTOM'
  | 'ALLERGY'
  | 'HISTORY'
  | 'VACCINATION'
  | 'PROCEDURE'
  | 'HOSPITALIZATION'
  | 'DOCUMENT';

export interface TimelineRow {
  entry_type: TimelineEntryType;
  entry_id: string;
  occurred_at: string;
  label: string | null;
  status: string | null;
  source: EntrySource | null;
}

export type SharedCardRow = { ok: false; reason: string } | ({ ok: true } & SharedSummaryRow);

export interface SharedSummaryRow {
  full_name: string | null;
  photo_path: string | null;
  age: number | null;
  record_number: string | null;
  blood_group: string | null;
  blood_group_verified: boolean;
  allergies: string[];
  conditions: string[];
  treatments: string[];
  insurance: string[];
  covid_last: { result: 'POSITIVE' | 'NEGATIVE'; tested_on: string } | null;
  emergency_contact: { name: string | null; relation: string | null; phone: string | null } | null;
}

export interface MedicalDocumentRow {
  path: string;
  title: string;
  type: string;
  created_at: string;
}

export interface MedicalDocumentParams {
  p_type: string;
  p_title: string;
  /** In the bucket "medical-documents". */
  p_path: string;
  /** Of the file's bytes, in lower-case hexadecimal digits. */
  p_sha256: string;
  p_patient: string | null;
}

export interface CovidTestParams {
  p_tested_on: string;
  p_result: 'NEGATIVE' | 'POSITIVE';
  p_test_type: string | null;
  p_hospitalized: boolean | null;
  p_facility: string | null;
}

/** A patient adds rows to these; she reads them in the overview. */
export interface RecordTables {
  allergies: { patient_id: string; substance: string; category: string; reaction: string | null };
  hospitalizations: {
    patient_id: string;
    facility_name: string;
    reason: string;
    admitted_at: string;
    discharged_at: string | null;
  };
  medical_history: { patient_id: string; category: string; description: string; start_date: string | null };
}
