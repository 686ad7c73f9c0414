export interface AppointmentProcedures {
  my_upcoming_consultations: { answer: UpcomingConsultationRow[] | null };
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
  mode: 'VIDEO' | 'AUDIO' | 'IN_PERSON';
  status: 'requested' | 'pending' | 'accepted' | 'confirmed' | 'cancelled' | 'completed' | 'no_show';
  starts_at: string;
  reason: string | null;
  /** Asked for at once instead of booked. */
  immediate: boolean;
}
