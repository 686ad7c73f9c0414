export interface SignUpProcedures {
  /** Before every new profile and every application. */
  accept_current_legal_documents: { answer: null };
  /** Answers the id of the new patient. */
  create_patient_profile_v2: { params: PatientProfileParams; answer: string };
}

export interface PatientProfileParams {
  /** A calendar day. */
  p_date_of_birth: string;
  p_sex: string;
  p_last_name: string;
  p_middle_name: string | null;
  p_first_name: string;
  p_nationality_code: string | null;
  p_phone: string | null;
  /** The smallest zone that is known. */
  p_zone_code: string | null;
  p_address_detail: string | null;
  p_address_line: string | null;
  p_emergency_name: string;
  p_emergency_relation: string | null;
  p_emergency_phone: string | null;
  p_emergency_address: string | null;
}
