import type { ServiceCategory } from './plans';

/** What a care provider charges an insurer for a member. */
export interface ProviderInvoiceProcedures {
  /** Of either side, what it has to work on first; an insurer sees no drafts. */
  org_invoices: { params: { p_org: string; p_status: null }; answer: InvoiceRow[] | null };
  invoice_detail: { params: { p_invoice: string; p_org: string }; answer: InvoiceDetailRow | null };
  /** Answers with the invoice's identifier; only a draft can be written again. */
  save_provider_invoice: {
    params: { p_org: string; p_id: string | null; p: WrittenInvoice };
    answer: string;
  };
  submit_provider_invoice: {
    params: { p_invoice: string; p_org: string };
    answer: { possible_duplicate: boolean | null } | null;
  };

  review_invoice_line: {
    params: {
      p_line: string;
      p_org: string;
      p_status: LineDecision;
      p_recognized_minor: number | null;
      p_note: string | null;
    };
    answer: null;
  };
  decide_provider_invoice: {
    params: { p_invoice: string; p_org: string; p_decision: InvoiceDecision; p_note?: string };
    answer: null;
  };
  record_invoice_payment: {
    params: {
      p_invoice: string;
      p_org: string;
      p_amount: number;
      p_reference: string;
      p_paid_on: string;
    };
    answer: null;
  };
  close_provider_invoice: { params: { p_invoice: string; p_org: string }; answer: null };
}

export type InvoiceStatus =
  | 'DRAFT'
  | 'SUBMITTED'
  | 'UNDER_REVIEW'
  | 'DOCUMENTS_REQUESTED'
  | 'ACCEPTED'
  | 'PARTIALLY_ACCEPTED'
  | 'CONTESTED'
  | 'REJECTED'
  | 'AWAITING_PAYMENT'
  | 'PARTIALLY_PAID'
  | 'PAID'
  | 'CLOSED';

/** What the insurer still has to decide on. */
export const openInvoiceStatuses: readonly InvoiceStatus[] = [
  'SUBMITTED',
  'UNDER_REVIEW',
  'DOCUMENTS_REQUESTED',
  'CONTESTED',
];

export type LineDecision = 'ACCEPTED' | 'PARTIALLY_ACCEPTED' | 'CONTESTED' | 'REFUSED';

export type InvoiceDecision = 'FINALIZE' | 'DOCUMENTS_REQUESTED' | 'REJECTED';

export interface WrittenInvoice {
  member_id: string;
  /** "" lets the backend number it. */
  invoice_number: string;
  /** Of the check that found the member. */
  verification_ref: string;
  lines: WrittenInvoiceLine[];
}

export interface WrittenInvoiceLine {
  service_category: ServiceCategory;
  service_date: string;
  label: string;
  code: string;
  quantity: number;
  unit_price_minor: number;
}

export interface InvoiceRow {
  id: string;
  invoice_number: string;
  provider: string;
  insurer: string;
  status: InvoiceStatus;
  beneficiary: string | null;
  total_billed_minor: number | null;
  /** None before anything has been decided. */
  total_insurer_minor: number | null;
  currency: string | null;
  overdue: boolean | null;
}

export interface InvoiceDetailRow {
  invoice_number: string;
  status: InvoiceStatus;
  currency: string | null;
  provider: string;
  insurer: string;
  beneficiary: string | null;
  member_number: string | null;
  service_from: string;
  service_to: string;
  due_on: string | null;
  total_billed_minor: number;
  total_recognized_minor: number | null;
  total_insurer_minor: number | null;
  total_patient_minor: number | null;
  paid_minor: number | null;
  remaining_minor: number | null;
  decision_note: string | null;
  lines: InvoiceLineRow[] | null;
  events: { at: string; status: InvoiceStatus; by: string | null; note: string | null }[] | null;
  payments: InvoicePaymentRow[] | null;
}

export interface InvoiceLineRow {
  id: string;
  line_no: number;
  label: string;
  service_category: ServiceCategory;
  quantity: number;
  unit_price_minor: number;
  billed_minor: number;
  line_status: LineDecision | 'PENDING';
  recognized_minor: number | null;
  insurer_minor: number | null;
  patient_minor: number | null;
  decision_note: string | null;
}

export interface InvoicePaymentRow {
  paid_on: string;
  amount_minor: number;
  reference: string;
}
