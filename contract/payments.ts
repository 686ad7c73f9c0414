import type { AccountKind } from './account';

/** What each kind of account subscribes to. */
export const accountKindPlanCodes: Record<AccountKind, string> = {
  PATIENT: 'PATIENT_BASIC_USD',
  DOCTOR: 'DOCTOR_USD',
  NURSE: 'NURSE_USD',
  MIDWIFE: 'MIDWIFE_USD',
  PARAMEDIC: 'PARAMEDIC_USD',
  HOSPITAL: 'FACILITY_USD',
  PHARMACY: 'PHARMACY_USD',
  LABORATORY: 'LABORATORY_USD',
  AMBULANCE: 'AMBULANCE_USD',
  INSURANCE: 'INSURANCE_USD',
};

export interface PaymentProcedures {
  my_subscription_state: { answer: SubscriptionStateRow };

  /** Begins one payment. The same key answers the same payment, however often it is sent. */
  create_subscription_checkout: {
    params: {
      p_plan_code: string;
      p_idempotency_key: string;
      /** The organisation that pays. */
      p_org_id?: string;
      /** The follow by a private doctor that is paid. */
      p_private_relationship_id?: string;
    };
    answer: SubscriptionCheckout;
  };
  /** Gives out the code with which an agent takes the money. */
  request_manual_payment: { params: { p_payment: string }; answer: { payment_code: string } };

  /** Every subscription that the signed-in person pays. */
  my_subscriptions_overview: { answer: SubscriptionOverviewRow[] | null };
  receipt_detail: { params: { p_receipt: string }; answer: ReceiptDetailRow };
  /** What the platform owes the signed-in person, by currency. */
  my_provider_balance: { answer: ProviderBalanceRow[] };
  /** How far the signed-in person has got with being paid through Kelapo, and what she was paid. */
  my_kelapo_financials: { answer: PayeeFinancialsRow };
}

export interface PaymentRequests {
  /** Has the payer's phone ask for approval. */
  'POST /payments/{payment}/initiate': { body: { phone: string }; answer: { status: string } };
}

/** How the person stands with the monthly subscription of her own account. */
export interface SubscriptionStateRow {
  approved: boolean;
  active: boolean;
  price_minor: number | null;
  currency: string | null;
  /** The organisation that pays. */
  org_id: string | null;
  plan_code: string | null;
}

export interface SubscriptionCheckout {
  payment_id: string;
  amount_minor: number;
  currency: string;
}

/** Who earns it: the platform, or the doctor whom a patient engages. */
export type RevenueClass = 'TUVELA_REVENUE' | 'PROVIDER_REVENUE';

/** "PAST_DUE" is merely late; then it ends. */
export type SubscriptionStatus = 'ACTIVE' | 'PENDING_PAYMENT' | 'PAST_DUE' | 'EXPIRED';

export interface SubscriptionOverviewRow {
  revenue_class: RevenueClass;
  up_to_date: boolean;
  status: SubscriptionStatus | 'CANCELLED';
  name_fr: string;
  name_en: string;
  payee_name: string | null;
  org_name: string | null;
  price_minor: number;
  currency: string;
  subscribed_at: string | null;
  first_paid_at: string | null;
  last_paid_at: string | null;
  period_end: string | null;
  months_paid: number;
  total_paid_minor: number;
  auto_renew: boolean | null;
}

export interface ReceiptDetailRow {
  /** Who issues it. */
  company: {
    legal_name: string | null;
    rccm: string | null;
    id_nat: string | null;
    nif: string | null;
    address: string | null;
  } | null;
  receipt_number: string;
  issued_at: string;
  payer_name: string;
  description_fr: string;
  description_en: string;
  /** The private doctor who was paid. */
  payee_name: string | null;
  amount_minor: number;
  currency: string;
  /** "CASH", "MOBILE_MONEY_MANUAL", "BANK_TRANSFER" or another one. */
  method: string | null;
  /** "TEST" when no real money was paid. */
  provider: string | null;
  provider_reference: string | null;
  /** It is a valid tax invoice too. */
  fiscal_invoice: boolean | null;
}

export interface ProviderBalanceRow {
  currency: string;
  balance_minor: number;
}

export interface PayeeFinancialsRow {
  /** Herself, or the facility that she speaks for. */
  beneficiaries: PayeeDossierRow[] | null;
  /** What was received and not given back, in minor units by currency. */
  totals: Record<string, number> | null;
  /** The newest first. */
  payments: (MoneyMovementRow & { reference: string | null })[] | null;
  payouts: (MoneyMovementRow & { destination: string | null })[] | null;
}

export interface MoneyMovementRow {
  amount_minor: number | null;
  currency: string;
  /** "succeeded", "pending", "failed", "refunded" or another one; of payouts "PREPARED", "PAID" or "CANCELLED". */
  status: string;
  date: string | null;
}

export type PayeeDossierStatus =
  'DRAFT' | 'UNDER_REVIEW' | 'VALIDATED' | 'TRANSMITTED' | 'EXTENSION_ACTIVE' | 'REJECTED' | 'SUSPENDED';

/** What Kelapo has to know of somebody before it pays her. */
export interface PayeeDossierRow {
  name: string | null;
  status: PayeeDossierStatus;
  code: string;
  /** All that is shown of the number to which Kelapo pays. */
  extension_masked: string | null;
  request: { code: string; status: string } | null;
  documents: PayeeDocumentRow[] | null;
  /** Everything that is asked for; only what is "MISSING" has still to be provided. */
  missing: { state: string; label_fr: string; label_en: string }[] | null;
}

export interface PayeeDocumentRow {
  code: string;
  side: 'FRONT' | 'BACK' | null;
  /** "ACCEPTED", "NOT_APPLICABLE", "CORRECTIONS_REQUIRED" or another one while it is checked. */
  tuvela_status: string | null;
  /** "VERIFIED", "REJECTED" or another one while it is checked. */
  kelapo_status: string | null;
  reason: string | null;
}

export interface PaymentTables {
  subscription_plans: SubscriptionPlan;
  payments: PaymentRow;
  receipts: Receipt;
  credit_notes: CreditNote;
  provider_payouts: ProviderPayoutRow;
}

export interface SubscriptionPlan {
  code: string;
  name_fr: string;
  name_en: string;
  price_minor: number;
  currency: string;
  revenue_class: RevenueClass;
  kind: string;
  active: boolean;
}

export interface PaymentRow {
  id: string;
  /** "succeeded", "failed", "expired" or "cancelled"; with any other one it still waits. */
  status: string;
}

export interface Receipt {
  id: string;
  receipt_number: string;
  description_fr: string;
  description_en: string;
  currency: string;
  amount_minor: number;
  issued_at: string;
  provider: string;
  method: string | null;
  payee_name: string | null;
}

/** Money given back. */
export interface CreditNote {
  number: string;
  amount_minor: number;
  currency: string;
  reason: string;
  issued_at: string;
}

/** What a doctor has earned, on its way to her. */
export interface ProviderPayoutRow {
  payee_user_id: string;
  amount_minor: number;
  currency: string;
  method: string | null;
  /** "PAID", "CANCELLED" or another one while it is prepared. */
  status: string;
  decided_at: string | null;
  prepared_at: string;
}
