import type { Verdict } from '../refusal_code';
import type { ServiceCategory } from './plans';

export interface MembershipProcedures {
  /** Asks an organisation for a plan of its own. */
  subscribe_insurance_offer_form: {
    params: { p_offer: string; p_form: MembershipForm };
    answer: Exclude<Verdict, { ok: true }> | { ok: true; member_number: string | null };
  };
  /** Says that one is a member already, with the number that the organisation has given. */
  link_existing_insurance: {
    params: { p_org: string; p_member_number: string; p_form: Record<string, never> };
    answer: Verdict;
  };
  cancel_insurance_subscription: { params: { p_member: string }; answer: null };
  /** Answers an organisation that proposes a membership. */
  respond_insured_membership: { params: { p_member: string; p_accept: boolean }; answer: null };

  /** What an organisation has been asked for, the newest first. */
  insurer_enrollments: { params: { p_org: string }; answer: EnrolmentRow[] | null };
  /** Cover begins that day, or the request is refused. */
  activate_insured_member: {
    params: { p_member: string; p_accept: boolean; p_note?: string | null };
    answer: null;
  };
}

export interface MembershipTables {
  insured_members: InsuredMemberRow;
  claims: ClaimRow;
}

/** What an organisation reads before it accepts somebody. */
export interface MembershipForm {
  occupation: string;
  employer: string;
  /** How many people depend on her. */
  dependants: string;
  phone: string;
  notes: string;
}

/** What counts: whether the member is covered. */
export type MembershipStatus =
  | 'PENDING_PATIENT_CONSENT'
  | 'PENDING_ACTIVATION'
  | 'ACTIVE'
  | 'SUSPENDED'
  | 'DECLINED'
  | 'CANCELLED'
  | 'EXPIRED';

/** Somebody has applied, or was proposed, and isn't a member yet. */
export const isAwaitedMembership = (status: string | null): boolean =>
  status === 'PENDING_ACTIVATION' || status === 'PENDING_PATIENT_CONSENT';

/** How far the organisation has got with an application. */
export type EnrolmentStage =
  | 'NEW'
  | 'IN_REVIEW'
  | 'DOCUMENTS_REQUESTED'
  | 'ACCEPTED'
  | 'REFUSED'
  | 'AWAITING_PAYMENT'
  | 'ACTIVE'
  | 'SUSPENDED'
  | 'EXPIRED'
  | 'TO_RENEW';

export interface EnrolmentRow {
  insured_member_id: string;
  patient_name: string | null;
  /** None for a member of long standing whose plan isn't known. */
  offer_name: string | null;
  member_number: string | null;
  record_number: string | null;
  /** She says that she is a member already: the number has to be checked. */
  existing_member: boolean;
  enrollment_form: Partial<MembershipForm> | null;
  status: MembershipStatus;
}

export interface InsuredMemberRow {
  id: string;
  member_number: string | null;
  relationship: string;
  status: MembershipStatus;
  start_date: string | null;
  created_at: string;
  insurance_policies(): InsurancePolicyRow | null;
}

export interface InsurancePolicyRow {
  policy_number: string | null;
  holder_label: string | null;
  organizations(): { legal_name: string } | null;
}

export interface ClaimRow {
  id: string;
  category: ServiceCategory;
  description: string | null;
  service_date: string;
  amount_claimed_minor: number | null;
  approved_amount_minor: number | null;
  currency: string;
  /** "submitted", "under_review", "approved", "partially_approved", "rejected", "paid" or another one. */
  status: string;
  created_at: string;
}
