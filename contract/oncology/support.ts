/** Organisations that help people with cancer, and what they are asked for. They never see a record. */
export interface OncologySupportProcedures {
  onco_support_orgs_list: {
    params: { p_help: string | null; p_q: string | null };
    answer: SupportOrganisationRow[] | null;
  };
  /** To which the signed-in person belongs. */
  onco_support_my_orgs: { answer: OwnSupportOrganisationRow[] | null };
  onco_support_my_requests: { params: { p_patient: string }; answer: SupportRequestRow[] | null };
  onco_support_request: {
    params: {
      p_patient: string;
      p_org: string;
      p_help: string;
      p_message: string | null;
      /** A plus sign and digits. */
      p_phone: string;
      p_consent: boolean;
    };
    answer: null;
  };
  onco_support_cancel: { params: { p_id: string }; answer: null };
  /** Each read is logged, for the patients to see. */
  onco_support_inbox: { params: { p_org: string }; answer: SupportInboxRow[] | null };
  onco_support_respond: {
    params: { p_id: string; p_status: SupportAnswer; p_note: string };
    answer: null;
  };
}

export type SupportHelpType =
  | 'PSYCHOLOGICAL'
  | 'SOCIAL'
  | 'FINANCIAL'
  | 'NUTRITION'
  | 'TRANSPORT'
  | 'HOME_CARE'
  | 'PALLIATIVE'
  | 'PEER_SUPPORT'
  | 'LEGAL'
  | 'OTHER';
export type SupportRequestStatus = 'SUBMITTED' | 'ACCEPTED' | 'DECLINED' | 'CLOSED' | 'CANCELLED';
/** What an organisation can make of a request. */
export type SupportAnswer = 'ACCEPTED' | 'DECLINED' | 'CLOSED';

/** What an organisation can answer, from each state. */
export const supportAnswers: Partial<Record<string, readonly SupportAnswer[]>> = {
  SUBMITTED: ['ACCEPTED', 'DECLINED'],
  ACCEPTED: ['CLOSED'],
};

export interface SupportOrganisationRow {
  id: string;
  name: string;
  help_types: string[] | null;
  address: string | null;
  zone: string | null;
  description: string | null;
  verified_by: string | null;
  phone: string | null;
  email: string | null;
  website: string | null;
  /** Takes requests here. */
  can_request: boolean;
}

export interface OwnSupportOrganisationRow {
  id: string;
  name: string;
  /** How many requests wait for an answer. */
  open: number;
}

export interface SupportRequestRow {
  id: string;
  /** The organisation's name. */
  org: string;
  help_type: string;
  created_at: string;
  status: string;
  response_note: string | null;
}

/** What the patient has agreed to share. */
export interface SupportInboxRow {
  id: string;
  contact_name: string;
  contact_phone: string;
  help_type: string;
  created_at: string;
  message: string | null;
  response_note: string | null;
  status: string;
}
