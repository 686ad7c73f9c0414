/** Patients who lie in a department, from the question whether it takes them to their discharge. */
export interface WardProcedures {
  department_board: { params: { p_department: string }; answer: InpatientRow[] };
  report_department_capacity: {
    params: { p_department: string; p_total: number; p_available: number };
    answer: null;
  };
  /** Opens the patient's record to the professional for the time of the stay. */
  join_admission_care: { params: { p_admission: string }; answer: null };
  discharge_patient: {
    params: { p_admission: string; p_status: 'DISCHARGED'; p_note: string };
    answer: null;
  };
  /** What is told before the decision; it names no patient. */
  transfer_brief: { params: { p_transfer: string }; answer: TransferBriefRow };
  decide_transfer: {
    params: {
      p_transfer: string;
      p_accept: boolean;
      /** Where she is admitted. */
      p_department: string | null;
      /** Why she isn't. */
      p_note: string | null;
    };
    answer: null;
  };
}

export interface InpatientRow {
  admission_id: string;
  patient_id: string;
  label: string;
  age_years: number | null;
  admitted_at: string;
  reason: string;
  i_have_access: boolean;
}

export interface TransferBriefRow {
  reason: string | null;
  patient_age_years: number | null;
  patient_sex: string | null;
}
