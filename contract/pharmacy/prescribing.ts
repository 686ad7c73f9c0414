export interface PrescribingProcedures {
  /** Looks at what is about to be prescribed. */
  prescription_checks: {
    params: { p_patient: string; p_items: WrittenItem[] };
    answer: PrescriptionChecksRow | null;
  };
  /** Freezes it as a version that waits for its signature. */
  create_prescription: {
    params: { p_patient: string; p_items: WrittenItem[]; p_valid_days: number };
    answer: { version_id: string };
  };
}

export interface PrescribingRequests {
  /** A version that is signed already stays as it is. */
  'POST /prescriptions/versions/{id}/sign': { answer: { test_signature: boolean | null } };
}

/** One medicine, as the prescriber has written it. */
export interface WrittenItem {
  /** A product of the registry; without one there is a reason why not. */
  catalog_id?: string;
  off_catalog_reason?: string;
  require_catalog: true;
  medication_name: string;
  strength: string;
  form: string;
  dose_text: string;
  frequency_text: string;
  times_per_day: number;
  /** "08:00" */
  dose_times: string[];
  duration_days?: number;
  quantity: number;
  quantity_unit: string;
}

export interface PrescriptionChecksRow {
  /** The gravest first. */
  checks: PrescriptionFindingRow[] | null;
  interactions_note: string | null;
}

export type PrescriptionFindingCode =
  | 'AMM_EXPIRED'
  | 'KNOWN_ALLERGY'
  | 'MISSING_CLINICAL_FIELDS'
  | 'NOT_A_MEDICINE'
  | 'OFF_CATALOG'
  | 'SAME_ACTIVE_INGREDIENT';

/** "ERROR" is for what can't be signed. */
export type PrescriptionCheckLevel = 'INFO' | 'ALERT' | 'ERROR';

export interface PrescriptionFindingRow {
  /** Counted from 1. */
  line: number;
  code: PrescriptionFindingCode;
  detail: string | number | null;
  level: PrescriptionCheckLevel;
}
