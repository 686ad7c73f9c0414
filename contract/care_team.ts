/** What a specialist is told at least of why she is asked; in characters. */
export const shortestMission = 10;

export interface CareTeamProcedures {
  my_care_doctors: { answer: CareDoctorRow[] | null };
  my_general_doctor_status: { answer: GeneralDoctorStatusRow };
  professional_directory: { params: DirectoryParams; answer: DirectoryAnswer };
  request_child_doctor_follow: {
    params: { p_patient: string; p_doctor: string; p_kind: 'GENERAL'; p_message: string };
    answer: null;
  };

  /** What the signed-in patient has asked doctors, the latest first. */
  my_follow_requests: { answer: FollowRequestRow[] | null };
  request_doctor_follow: {
    params: { p_doctor: string; p_kind: FollowKind; p_message: string | null };
    answer: null;
  };
  /** Takes back a question that hasn't been answered yet. */
  cancel_doctor_follow: { params: { p_request: string }; answer: null };

  /** Finds a general doctor near the patient's address. */
  propose_general_doctor: { answer: GeneralDoctorProposalRow };
  respond_general_doctor: { params: { p_assignment: string; p_accept: boolean }; answer: null };

  /** What patients have asked the signed-in doctor. */
  incoming_follow_requests: { answer: IncomingFollowRequestRow[] | null };
  respond_doctor_follow: {
    params: { p_request: string; p_accept: boolean; p_reason: string | null };
    answer: null;
  };
  /** A professional sends a patient of hers to a specialist, and says what is expected there. */
  refer_to_specialist: {
    params: { p_patient: string; p_specialist: string; p_mission: string };
    answer: null;
  };
}

export interface CareTeamTables {
  doctor_directory: DirectoryDoctor;
}

/** A verified doctor, to whom a patient can be referred or something be shown. */
export interface DirectoryDoctor {
  /** Of her account. */
  doctor_id: string;
  full_name: string;
  specialty_fr: string | null;
  accepting_patients: boolean;
}

/** As what a doctor is to follow somebody. */
export type FollowKind = 'GENERAL' | 'PRIVATE' | 'SPECIALIST' | 'CONSULTANT';

/** As what a professional looks after somebody. */
export type CareRole =
  'GENERAL_DOCTOR' | 'PRIVATE_DOCTOR' | 'SPECIALIST' | 'HOSPITAL_DOCTOR' | 'NURSE' | 'MIDWIFE';

export type FollowStatus = 'PENDING' | 'ACCEPTED' | 'DECLINED' | 'CANCELLED';

export interface FollowRequestRow {
  id: string;
  doctor_name: string | null;
  /** In the bucket "profile-photos". */
  doctor_photo: string | null;
  kind: string;
  status: FollowStatus;
  /** For an accepted private doctor: "AWAITING_PAYMENT", "PAYMENT_LAPSED" or another one. */
  private_status: string | null;
  private_relationship_id: string | null;
  /** What the doctor answered. */
  reason: string | null;
}

export interface GeneralDoctorProposalRow {
  /** "PROPOSED", "LOCATION_REQUIRED" or another one when there is no doctor near. */
  status: string;
  assignment_id: string | null;
}

export interface IncomingFollowRequestRow {
  id: string;
  patient_name: string | null;
  /** In the bucket "profile-photos". */
  patient_photo: string | null;
  birth_year: number | null;
  zone: string | null;
  kind: string;
  status: string;
  message: string | null;
  /** The doctor who sent the patient. */
  referred_by: string | null;
  /** What the doctor answered. */
  reason: string | null;
}

export interface CareDoctorRow {
  member_user_id: string;
  full_name: string | null;
  care_role: CareRole | null;
  specialty_fr: string | null;
  specialty_en: string | null;
  /** In the bucket "profile-photos". */
  photo_path: string | null;
  organization: string | null;
}

export interface GeneralDoctorStatusRow {
  /** Whether the person has a patient record at all. */
  patient: boolean;
  /** A general doctor follows the patient. */
  active: boolean;
  /** A general doctor has been asked and hasn't answered yet. */
  pending: boolean;
}

/** What is left out doesn't narrow the search. */
export interface DirectoryParams {
  p_q: string | null;
  p_profession: string;
  /** A specialty's code. */
  p_specialty: string | null;
  p_limit: number;
  p_offset: number;
  p_lang: 'fr' | 'en';
  p_area?: string | null;
  p_org?: string | null;
  p_zone?: string | null;
  p_sort?: 'name' | 'experience';
}

export interface DirectoryAnswer {
  items: DirectoryRow[] | null;
  /** Of all that match, also those behind the limit. */
  total: number | null;
}

export interface DirectoryRow {
  user_id: string;
  name: string;
  photo_path: string | null;
  zone_label: string | null;
  tuvela_number: string | null;
  profession: string;
  specialty: { name: string } | null;
  areas: string[] | null;
  organization: { name: string } | null;
  experience: { years: number; estimated: boolean } | null;
}
