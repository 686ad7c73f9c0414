/** In characters. */
export const longestSubject = 200;
export const longestSummary = 3000;
export const longestPurpose = 300;

/** Professionals who discuss a case, and the patient who lets them see her record meanwhile. */
export interface ConferenceProcedures {
  /** Answers the id of the conversation in which the conference is held. */
  create_case_conference: {
    params: { p_title: string; p_description: string; p_invitees: string[]; p_scheduled_at: string | null };
    answer: string;
  };
  my_case_conferences: { answer: CaseConferenceRow[] | null };
  invite_to_case_conference: { params: { p_conv: string; p_invitees: string[] }; answer: null };
  /** Only for whoever has created it. */
  close_case_conference: { params: { p_conv: string; p_summary: string }; answer: null };

  request_conference_consent: {
    params: { p_conv: string; p_patient: string; p_purpose: string };
    answer: null;
  };
  /** The requests to the signed-in person, and to those for whom she answers. */
  my_conference_consents: { answer: ConferenceConsentRow[] | null };
  /** No declines, or takes back what was agreed to. */
  answer_conference_consent: { params: { p_id: string; p_accept: boolean }; answer: null };
  /** Each call is a look at the records, and stands in their logs. */
  conference_patient_records: { params: { p_conv: string }; answer: SharedRecordRow[] | null };
}

export interface CaseConferenceRow {
  conversation_id: string;
  title: string;
  description: string | null;
  scheduled_at: string | null;
  /** Messages of its conversation that the person hasn't read. */
  unread: number | null;
  closed: boolean;
  /** Whether the person has created it. */
  mine: boolean;
  /** The photo lies in the bucket "profile-photos". */
  participants: { name: string | null; photo: string | null }[] | null;
}

/** "ENDED" is what was agreed to, or never answered, when the conference closed. */
export type ConferenceConsentStatus = 'PENDING' | 'ACCEPTED' | 'DECLINED' | 'WITHDRAWN' | 'ENDED';

export interface ConferenceConsentRow {
  id: string;
  title: string;
  requested_by: string;
  purpose: string;
  /** Whose record it is, for whoever answers for somebody else. */
  patient_name: string | null;
  /** The names of those who would see the record. */
  doctors: string[] | null;
  status: ConferenceConsentStatus;
}

export interface SharedRecordRow {
  status: ConferenceConsentStatus;
  purpose: string;
  /** Only while the patient agrees and the conference is open. */
  record: PresentedRecord | null;
}

/** A line is a text, or an object whose values make one. */
type RecordLine = string | Record<string, string | number | null>;

/** What a conference sees of a record; everything in it is shown as it comes. */
export interface PresentedRecord {
  name: string | null;
  age: number | null;
  sex: string | null;
  blood_group: string | null;
  allergies: RecordLine[] | null;
  conditions: RecordLine[] | null;
  diagnoses: RecordLine[] | null;
  treatments: RecordLine[] | null;
  lab_results: RecordLine[] | null;
  hospitalizations: RecordLine[] | null;
}
