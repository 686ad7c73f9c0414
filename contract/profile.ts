/** The least height that somebody tells of herself; in centimetres. */
export const shortestPerson = 30;

export interface ProfileProcedures {
  /** A verified blood group stays as it is. */
  update_my_personal_info: { params: PersonalInfoParams; answer: null };
  /** An agent decides on it. */
  request_name_change: { params: NameChangeParams; answer: null };
}

export interface PersonalInfoParams {
  p_phone: string;
  p_nationality_code: string | null;
  p_zone_code: string | null;
  p_address_detail: string;
  p_address_line: string;
  p_emergency_name: string;
  p_emergency_relation: string;
  p_emergency_phone: string;
  p_emergency_address: string;
  p_height_cm: number | null;
  p_blood_group: string | null;
}

export interface NameChangeParams {
  p_last: string;
  p_middle: string;
  p_first: string;
  p_reason: string;
}

export interface ProfileTables {
  patients: PatientTableRow;
  name_change_requests: NameChangeRequestRow;
  profiles: {
    id: string;
    last_name: string | null;
    middle_name: string | null;
    first_name: string | null;
    phone: string | null;
    email: string | null;
    nationality_code: string | null;
  };
}

export interface PatientTableRow {
  id: string;
  user_id: string | null;
  zone_code: string | null;
  address_detail: string | null;
  address_line: string | null;
  emergency_contact_name: string | null;
  emergency_contact_relation: string | null;
  emergency_contact_phone: string | null;
  emergency_contact_address: string | null;
  height_cm: number | null;
  blood_group: string | null;
  blood_group_verified_at: string | null;
}

export interface NameChangeRequestRow {
  user_id: string;
  status: string;
  last_name: string;
  middle_name: string | null;
  first_name: string;
}
