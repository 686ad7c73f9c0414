export interface ConsultationProcedures {
  my_upcoming_consultations: { answer: UpcomingConsultationRow[] | null };
  my_care_doctors: { answer: CareDoctorRow[] | null };
  my_general_doctor_status: { answer: GeneralDoctorStatusRow };
}

/** A confirmed teleconsultation, as one of its two sides sees it. */
export interface UpcomingConsultationRow {
  /** The appointment's. */
  id: string;
  mode: string;
  /** The name of the other side. */
  other: string | null;
  starts_at: string;
  reason: string | null;
  /** From one hour before the start. */
  can_start: boolean;
  started: boolean;
  i_am_doctor: boolean;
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

export interface ConsultationTables {
  appointments: AppointmentRow;
}

export interface AppointmentRow {
  id: string;
  patient_id: string;
  practitioner_user_id: string;
  mode: 'VIDEO' | 'AUDIO' | 'IN_PERSON';
  status: 'requested' | 'pending' | 'accepted' | 'confirmed' | 'cancelled' | 'completed' | 'no_show';
  starts_at: string;
  reason: string | null;
  /** Asked for at once instead of booked. */
  immediate: boolean;
}
