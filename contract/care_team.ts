export interface CareTeamProcedures {
  my_care_doctors: { answer: CareDoctorRow[] | null };
  my_general_doctor_status: { answer: GeneralDoctorStatusRow };
}

export interface CareDoctorRow {
  member_user_id: string;
  full_name: string | null;
  care_role: string | null;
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
