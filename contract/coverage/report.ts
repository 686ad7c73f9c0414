import type { ServiceCategory } from './plans';

export interface CoverageReportProcedures {
  /** What an insurer or a care provider has done from one day to another, both of them whole. */
  coverage_report: {
    params: { p_org: string; p_from: string; p_to: string };
    answer: CoverageReportRow;
  };
}

/** A key that ends in "_minor" is money, one that ends in "_days" an average delay, any other one a count. */
export type CoverageIndicator =
  | 'members_active'
  | 'enrollments_new'
  | 'enrollments_refused'
  | 'expiring_30_days'
  | 'preauth_received'
  | 'preauth_pending'
  | 'preauth_approved'
  | 'invoices_received'
  | 'invoices_submitted'
  | 'invoices_contested'
  | 'billed_minor'
  | 'recognized_minor'
  | 'insurer_share_minor'
  | 'paid_minor'
  | 'owed_to_providers_minor'
  | 'owed_minor'
  | 'avg_decision_days'
  | 'avg_payment_days'
  | 'complaints_open'
  | 'agreements_active'
  | 'verifications'
  | 'verified_patients';

/** Indicators stand in the order in which they are shown; which ones there are depends on the organisation. */
export interface CoverageReportRow extends Partial<Record<CoverageIndicator, number | null>> {
  role: 'INSURER' | 'PROVIDER';
  period: { from: string; to: string };
  generated_at: string;
  /** How many invoices are owed, by their age in days. */
  unpaid_aging: { d0_30: number; d31_60: number; d61_plus: number } | null;
  by_provider: CoverageShareRow[] | null;
  by_category: CoverageShareRow[] | null;
  by_insurer: CoverageShareRow[] | null;
}

/** One part of a total: of the insurers' shares, or of what was billed. */
export interface CoverageShareRow {
  provider: string | null;
  insurer: string | null;
  category: ServiceCategory | null;
  insurer_minor: number | null;
  billed_minor: number | null;
}
