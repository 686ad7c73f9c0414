import type { CallSummary } from './messages';

/** The list of conversations, whom one can write to, and who can be called. */
export interface ConversationProcedures {
  /** In the order in which they are shown; a row may stand in an object of its own. */
  my_inbox: { answer: (InboxAnswer | { my_inbox: InboxAnswer })[] };
  search_connect: {
    params: { p_query: string };
    answer: { conversation_id: string; subject: string; snippet: string | null }[];
  };

  /** Those that open a conversation answer its id, and the same one again. */
  open_care_conversation: { params: { p_patient: string; p_subject: string }; answer: string };
  start_care_conversation: {
    params: { p_patient: string; p_professional: string; p_kind: 'CLINICAL'; p_subject: string };
    answer: string;
  };
  open_appointment_conversation: { params: { p_appointment: string }; answer: string };
  start_directory_inquiry: {
    params: { p_kind: string; p_target: string; p_subject: string };
    answer: string;
  };

  /** The patients whose record the professional may open. */
  my_patients: { answer: MyPatientRow[] };
  directory_search: {
    params: { p_query: string | null; p_kind: DirectoryKind | null; p_limit: number; p_offset: number };
    answer: DirectoryEntry[];
  };

  /** By the ids that were sent, users' or patients'; who is missing is unknown. */
  call_availability: { params: { p_ids: string[] }; answer: Record<string, boolean> };
  /** Null is available. */
  my_call_availability: { answer: boolean | null };
  set_call_availability: { params: { p_available: boolean }; answer: null };
}

export interface InboxAnswer {
  id: string;
  context: ConversationContext;
  subject: string;
  /** "CLOSED" for one in which nobody can write any more. */
  status: string;
  last_message_at: string | null;
  unread: number | null;
  has_patient: boolean;
  other_name: string | null;
  /** In the bucket "profile-photos". */
  other_photo: string | null;
  other_available: boolean | null;
  last_call: CallSummary | null;
}

/** What a conversation is about. */
export type ConversationContext =
  | 'PATIENT_CARE'
  | 'PRIVATE_DOCTOR'
  | 'CARE_TEAM'
  | 'PROFESSIONAL_ADVICE'
  | 'CONSULTATION'
  | 'PRESCRIPTION'
  | 'PHARMACY'
  | 'LABORATORY'
  | 'INSURANCE'
  | 'FACILITY'
  | 'FACILITY_STAFF'
  | 'EMERGENCY'
  | 'DIRECTORY_INQUIRY'
  | 'SUPPORT';

export interface MyPatientRow {
  patient_id: string;
  label: string;
  birth_year: number | null;
  /** Somebody whose identity nobody has proved yet. */
  provisional: boolean | null;
}

export type DirectoryKind =
  'DOCTOR' | 'NURSE' | 'HOSPITAL' | 'AMBULANCE' | 'LABORATORY' | 'PHARMACY' | 'INSURANCE';

export interface DirectoryEntry {
  kind: string;
  /** A user's id or an organisation's. */
  target_id: string;
  name: string | null;
  photo_path: string | null;
  license_number: string | null;
  zone_label: string | null;
  subtitle_fr: string | null;
  subtitle_en: string | null;
}
