import type { ServiceCategory } from './plans';

export interface CoverageCheckProcedures {
  /** Whether a member's coverage pays a care that day, for a provider who has her card or her number. */
  verify_beneficiary: {
    params: {
      p_provider_org: string;
      p_card: string;
      p_category: ServiceCategory;
      p_service_date: string;
      p_amount_minor: number | null;
    };
    answer: CoverageCheckResult | null;
  };
}

export type CoverageResult =
  | 'ACTIVE_ELIGIBLE'
  | 'EXCLUDED'
  | 'PREAUTH_REQUIRED'
  | 'INFO_REQUIRED'
  | 'NOT_ACTIVE'
  | 'PROVIDER_NOT_IN_NETWORK';

export interface CoverageCheckResult {
  /** "UNKNOWN" for a card that nobody has. */
  result: CoverageResult | 'UNKNOWN';
  /** Stands on the invoice that follows. */
  reference: string;
  member_id: string | null;
  beneficiary: string | null;
  birth_year: number | null;
  insurer: string | null;
  policy_number: string | null;
  valid_from: string | null;
  valid_until: string | null;
  coverage_percent: number | null;
  exclusion_note: string | null;
  currency: string | null;
  estimate: { covered_amount_minor: number | null; patient_share_minor: number | null } | null;
}
