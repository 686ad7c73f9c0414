/** What a laboratory does between the request that somebody shows and the result. */
/** For so many days a request can be shown to a laboratory. */
export const labOrderValidFor = 90;

export interface LaboratoryProcedures {
  /**
   * Whoever opens a request first keeps it: its tests and results then belong to that laboratory. A tube's code may open
   * it as well.
   */
  lab_open_order: { params: { p_token: string; p_org: string }; answer: OpenedLabOrder | null };
  /**
   * The backend judges the value by the limits. Nobody outside the laboratory sees it before it is validated, and until
   * then another entry takes its place.
   */
  record_lab_result: { params: EnteredLabResult; answer: null };
  /** Only the latest entry. */
  validate_lab_result: { params: { p_result: string; p_org: string }; answer: null };
  lab_specimen_board: {
    params: { p_org: string; p_status: SpecimenStatus | null };
    answer: SpecimenRow[] | null;
  };
  find_specimen: { params: { p_code: string; p_org: string }; answer: SpecimenRow | null };
  /** The backend makes the code. */
  register_specimen: {
    params: { p_order: string; p_org: string; p: NewSpecimen };
    answer: SpecimenRow | null;
  };
  receive_specimen: { params: { p_specimen: string; p_org: string }; answer: null };
  reject_specimen: {
    params: { p_specimen: string; p_org: string; p_reason: string; p_recollect: boolean };
    answer: null;
  };
  lab_qc_list: { params: { p_org: string; p_days: number }; answer: QualityControlRow[] | null };
  add_qc_record: { params: { p_org: string; p: NewQualityControl }; answer: null };
}

export interface OpenedLabOrder {
  available: boolean;
  /** Why it can't be worked on, such as "EXPIRED". */
  status: string;
  patient_name: string | null;
  patient_birth_year: number | string | null;
  /** What the prescriber tells the laboratory. */
  clinical_info: string | null;
  lab_order_id: string | null;
  items: OpenedLabItem[] | null;
}

export interface OpenedLabItem {
  item_id: string;
  test_name: string;
}

export interface EnteredLabResult {
  p_item: string;
  p_org: string;
  p_value_numeric: number | null;
  p_value_text: string | null;
  p_unit: string | null;
  p_reference_low: number | null;
  p_reference_high: number | null;
  p_critical_low: number | null;
  p_critical_high: number | null;
}

export type SpecimenStatus = 'COLLECTED' | 'RECEIVED' | 'RECOLLECT_REQUESTED' | 'REJECTED';

export interface SpecimenRow {
  id: string;
  /** Begins with "TV"; it stands on the label. */
  code: string;
  /** As it was registered: its end says whose it is. */
  type: string;
  status: SpecimenStatus;
  collected_at: string;
  /** For which request it was taken, where the backend says so. */
  lab_order_id: string | null;
  tests: string[] | null;
  rejection_reason: string | null;
  /** "ROUTINE", "URGENT" or "STAT". */
  priority: string | null;
}

export interface NewSpecimen {
  specimen_type: string;
  container: string;
  collected_by_me: boolean;
  collector_name: string;
}

/** A run of control material on an analyser. Its values are kept as they were written. */
export interface QualityControlRow {
  result: 'PASS' | 'FAIL';
  test_name: string;
  equipment: string;
  performed_at: string;
  control_level: string | null;
  expected_value: string | number | null;
  measured_value: string | number | null;
  unit: string | null;
  anomaly: string | null;
  corrective_action: string | null;
  author: string | null;
}

export interface NewQualityControl {
  equipment: string;
  test_name: string;
  control_level: string;
  control_lot: string;
  expected_value: string;
  measured_value: string;
  unit: string;
  anomaly: string;
  corrective_action: string;
  result: 'PASS' | 'FAIL';
}

export interface LaboratoryTables {
  /** What was ordered for the signed-in person and those whom she represents. */
  lab_orders: {
    id: string;
    patient_id: string;
    /** "IMAGING" or a kind of laboratory test. */
    category: string;
    /** "RESULTED", "PARTIALLY_RESULTED", "CANCELLED" or another one while results are awaited. */
    status: string;
    ordered_at: string;
    lab_order_items(): LabOrderItemRow[];
  };
  /** The results of the requests that the reader's laboratory has opened. */
  lab_results: LabResultRow & { order_item_id: string };
}

interface LabOrderItemRow {
  id: string;
  line_no: number;
  test_name: string;
  lab_results(): LabResultRow[];
}

/** How a value stands to the laboratory's own limits. */
export type ResultFlag = 'NORMAL' | 'LOW' | 'HIGH' | 'NOT_APPLICABLE';

/** One version of the result of one test. */
export interface LabResultRow {
  id: string;
  version: number;
  /** "VALIDATED" once the laboratory answers for it. */
  status: string;
  value_numeric: number | null;
  value_text: string | null;
  unit: string | null;
  reference_low: number | null;
  reference_high: number | null;
  /** A `ResultFlag`, or one that a newer backend knows. */
  flag: string | null;
  is_critical: boolean;
  /** Why the laboratory replaced an earlier version. */
  correction_reason: string | null;
}
