import type { InvoiceStatus } from './invoices';
import type { EnrolmentStage, MembershipStatus } from './memberships';
import type { ServiceCategory } from './plans';

export type ComplaintStatus = 'OPEN' | 'IN_PROGRESS' | 'ANSWERED' | 'CLOSED';

export interface MyCoverageProcedures {
  my_coverage_cards: { answer: CoverageCardRow[] | null };
  /** What stands behind each card. */
  my_coverage_overview: { answer: CoverageOverviewRow[] | null };
  /** Where the membership is accepted: only with an agreement in force. */
  partner_facilities: { params: { p_member: string }; answer: PartnerFacilityRow[] | null };
  submit_coverage_complaint: {
    params: { p_member: string; p_subject: string; p_message: string };
    answer: null;
  };

  /** What somebody has told of coverage by others. */
  my_external_coverages: { answer: ExternalCoverageRow[] | null };
  declare_external_coverage: {
    params: {
      p_kind: ExternalCoverageKind;
      p_name: string;
      p_member_number: string | null;
      p_valid_until: string | null;
    };
    answer: null;
  };
  remove_external_coverage: { params: { p_id: string }; answer: null };
}

export interface CoverageCardRow {
  member_id: string;
  status: MembershipStatus;
  insurer: string;
  beneficiary: string | null;
  member_number: string | null;
  policy_number: string | null;
  stage: EnrolmentStage;
  start_date: string | null;
  end_date: string | null;
  /** What a care provider scans; only an active membership has one. */
  card_token: string | null;
}

/** All amounts are in dollars. */
export interface CoverageOverviewRow {
  member_id: string;
  ceilings:
    | {
        category: ServiceCategory;
        coverage_percent: number | null;
        annual_ceiling_minor: number | null;
        consumed_minor: number | null;
      }[]
    | null;
  offer_version: {
    version_no: number;
    effective_from: string;
    terms: { exclusions: string | null; renewal_terms: string | null } | null;
  } | null;
  events: { stage: EnrolmentStage; at: string; note: string | null }[] | null;
  dependants: { name: string | null; relationship: string; status: string }[] | null;
  preauthorizations:
    | {
        category: ServiceCategory;
        status: string;
        provider: string | null;
        created_at: string;
        valid_until: string | null;
      }[]
    | null;
  invoices:
    | {
        provider: string;
        service_from: string;
        billed_minor: number;
        /** None before the insurer has decided. */
        insurer_minor: number | null;
        patient_minor: number | null;
        currency: string | null;
        status: InvoiceStatus;
      }[]
    | null;
  complaints: { subject: string; status: ComplaintStatus; answer: string | null }[] | null;
}

export interface PartnerFacilityRow {
  name: string;
  type: string | null;
  address: string | null;
  phone: string | null;
  services: string[] | null;
}

export type ExternalCoverageKind =
  'MUTUELLE' | 'ASSURANCE' | 'HOPITAL' | 'ASSOCIATION' | 'EMPLOYEUR' | 'AUTRE';

export interface ExternalCoverageRow {
  id: string;
  name: string;
  kind: ExternalCoverageKind;
  member_number: string | null;
  /** A calendar day. */
  valid_until: string | null;
}
