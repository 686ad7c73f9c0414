/** Between an insurer and a care provider whom it pays directly. */
export interface AgreementProcedures {
  org_agreements: { params: { p_org: string }; answer: AgreementRow[] | null };
  /** With whom the organisation could agree. */
  agreement_candidates: {
    params: { p_org: string; p_query: string | null };
    answer: AgreementCandidateRow[] | null;
  };
  /** Whoever proposes has signed. */
  propose_agreement: {
    params: { p_from_org: string; p_other_org: string; p: AgreementProposal };
    answer: null;
  };
  sign_agreement: {
    params: { p_agreement: string; p_org: string; p_accept: boolean; p_note: string | null };
    answer: null;
  };
  end_agreement: {
    params: { p_agreement: string; p_org: string; p_status: AgreementChange; p_reason: string };
    answer: null;
  };
}

export type AgreementChange = 'ACTIVE' | 'SUSPENDED' | 'TERMINATED';
export type AgreementStatus = AgreementChange | 'PROPOSED' | 'REJECTED';

export interface Tariff {
  code: string;
  label: string;
  price_minor: number;
}

export interface AgreementProposal {
  services: string[];
  tariffs: Tariff[];
  preauthorization_rules: string;
  billing_terms: string;
  invoice_deadline_days: number | null;
  payment_terms_days: number | null;
  dispute_procedure: string;
  renewal_terms: string;
  /** A calendar day; "" for one without an end. */
  ends_on: string;
}

export interface AgreementRow {
  id: string;
  in_force: boolean;
  insurer: string;
  provider: string;
  status: AgreementStatus;
  starts_on: string;
  ends_on: string | null;
  services: string[] | null;
  tariffs: Tariff[] | null;
  preauthorization_rules: string | null;
  billing_terms: string | null;
  payment_terms_days: number | null;
  dispute_procedure: string | null;
  end_reason: string | null;
  events: { at: string; action: string; by: string | null }[] | null;
  awaiting_my_signature: boolean;
}

export interface AgreementCandidateRow {
  id: string;
  name: string;
  type: string;
}
