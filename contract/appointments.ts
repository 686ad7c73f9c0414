export interface AppointmentProcedures {
  my_upcoming_consultations: { answer: UpcomingConsultationRow[] | null };

  /** When a professional consults; nothing when she hasn't published it. */
  practitioner_week: { params: { p_practitioner: string }; answer: ConsultationPeriodRow[] | null };
  available_days: {
    params: { p_practitioner: string; p_from: string; p_days: number; p_mode: ConsultationMode };
    answer: { day: string; free_slots: number | null }[];
  };
  available_slots: {
    params: { p_practitioner: string; p_day: string; p_mode: ConsultationMode };
    answer: { starts_at: string }[];
  };

  /** Answers the new appointment's id. */
  request_appointment: {
    params: {
      p_patient: string;
      p_practitioner: string;
      p_starts_at: string;
      p_mode: ConsultationMode;
      p_reason: string | null;
    };
    answer: string;
  };
  /** What the professional says to a request. */
  respond_appointment: {
    params: { p_appt: string; p_accept: boolean; p_reason: string | null };
    answer: null;
  };
  propose_appointment_change: {
    params: { p_appt: string; p_new_start: string; p_mode: ConsultationMode; p_reason: string };
    answer: null;
  };
  /** What the patient says to a time that the professional has accepted or proposed. */
  confirm_appointment: { params: { p_appt: string }; answer: null };
  cancel_appointment: { params: { p_appt: string; p_reason: string }; answer: null };

  /** The doctors who can be asked for a consultation right now. */
  immediate_doctors: { params: { p_q: string | null }; answer: ImmediateDoctorRow[] | null };
  /** Answers the new appointment's id; it is cancelled when the doctor hasn't answered after 15 minutes. */
  request_immediate_consultation: {
    params: { p_patient: string; p_doctor: string; p_mode: ConsultationMode; p_reason: string | null };
    answer: string;
  };
  /** The same from the professional's side, without a question. Answers the new appointment's id. */
  start_immediate_consultation: {
    params: { p_patient: string; p_mode: ConsultationMode; p_reason: string | null };
    answer: string;
  };
}

export interface ImmediateDoctorRow {
  user_id: string;
  name: string | null;
  /** In the bucket "profile-photos". */
  photo: string | null;
  /** She follows the patient already. */
  my_doctor: boolean;
  general: boolean;
  specialty_fr: string | null;
  specialty_en: string | null;
}

/** In minutes: a doctor who doesn't answer a patient who waits is taken for one who has no time. */
export const answeredWithin = 15;

/** From how many minutes before its start a teleconsultation can be joined, and until how many after it be begun. */
export const opensBefore = 60;
export const closesAfter = 120;

export type AppointmentStatus =
  'requested' | 'pending' | 'accepted' | 'confirmed' | 'cancelled' | 'completed' | 'no_show';

export const consultationModes = ['VIDEO', 'AUDIO', 'IN_PERSON'] as const;
export type ConsultationMode = (typeof consultationModes)[number];

export interface ConsultationPeriodRow {
  /** 1 is Monday, 7 is Sunday. */
  weekday: number;
  /** Times of day, as they are shown. */
  start: string;
  end: string;
  facility: string | null;
  /** None when every mode will do. */
  modes: ConsultationMode[];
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

export interface AppointmentTables {
  appointments: AppointmentRow;
}

export interface AppointmentRow {
  id: string;
  patient_id: string;
  practitioner_user_id: string;
  mode: ConsultationMode;
  status: AppointmentStatus;
  starts_at: string;
  reason: string | null;
  /** Asked for at once instead of booked. */
  immediate: boolean;
}
