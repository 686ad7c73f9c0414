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
}

interface LabOrderItemRow {
  id: string;
  line_no: number;
  test_name: string;
  lab_results(): LabResultRow[];
}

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
  /** "NORMAL", "NOT_APPLICABLE", or how the value departs from the reference. */
  flag: string | null;
  is_critical: boolean;
  /** Why the laboratory replaced an earlier version. */
  correction_reason: string | null;
}
