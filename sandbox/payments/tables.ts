import type { AccountKind } from '../../contract/account';
import { Table } from '../engine/table';

/** What can be paid monthly; the id is the plan's code. */
export interface SubscriptionPlan {
  id: string;
  nameFr: string;
  nameEn: string;
  priceMinor: number;
  currency: string;
  /** Who earns it: the platform, or the doctor whom a patient engages. */
  revenueClass: 'TUVELA_REVENUE' | 'PROVIDER_REVENUE';
  /** Whose account it keeps open, or that it engages a doctor. */
  kind: AccountKind | 'PRIVATE_DOCTOR';
  /** An old plan stays for those who pay it, but is no longer offered. */
  active: boolean;
}

export interface Subscription {
  id: string;
  /** Who pays. */
  userId: string;
  organisationId: string | null;
  planCode: string;
  /** The private doctor who is paid, and the accepted request to follow the patient. */
  payeeUserId: string | null;
  followRequestId: string | null;
  subscribedAt: string;
  /** The end of the last month that has been paid; none before the first payment. */
  paidUntil: string | null;
  autoRenew: boolean;
}

/** One try to pay a month of a subscription. */
export interface Payment {
  id: string;
  subscriptionId: string;
  userId: string;
  /** Drawn by the phone, so that a repeated question finds the same payment. */
  idempotencyKey: string;
  amountMinor: number;
  currency: string;
  status: 'pending' | 'succeeded' | 'failed';
  /** A payment that still waits then has expired. */
  expiresAt: string;
  /** The phone that was asked to approve it. */
  phone: string | null;
  /** What an agent is shown. */
  code: string | null;
  /** The agent who has taken the money; another one confirms it. */
  collectedBy: string | null;
  /** How money has come for it: by both ways, when somebody has paid twice. */
  paidBy: ('PHONE' | 'AGENT')[];
  createdAt: string;
}

export interface Receipt {
  id: string;
  number: string;
  subscriptionId: string;
  amountMinor: number;
  currency: string;
  method: 'CASH' | 'MOBILE_MONEY_MANUAL' | 'BANK_TRANSFER' | null;
  provider: 'TEST' | 'KELAPO' | 'MANUAL';
  providerReference: string | null;
  issuedAt: string;
}

/** Money given back. */
export interface CreditNote {
  id: string;
  number: string;
  receiptId: string;
  reason: string;
  issuedAt: string;
}

/** What a doctor has earned, on its way to her. */
export interface Payout {
  id: string;
  payeeUserId: string;
  amountMinor: number;
  currency: string;
  method: string;
  status: 'PREPARED' | 'PAID' | 'CANCELLED';
  preparedAt: string;
  decidedAt: string | null;
}

/** What the operator and Kelapo have decided about somebody who is to be paid; the id is hers or her organisation's. */
export interface PayeeDossier {
  id: string;
  status: 'VALIDATED' | 'TRANSMITTED' | 'EXTENSION_ACTIVE' | 'SUSPENDED';
  /** The number to which Kelapo pays. */
  extension: string | null;
  /** A document that Kelapo won't take; another one in its place is checked anew. */
  refused: { documentId: string; reason: string } | null;
}

export const createPaymentTables = () => ({
  subscriptionPlans: new Table<SubscriptionPlan>(),
  subscriptions: new Table<Subscription>(),
  payments: new Table<Payment>(),
  receipts: new Table<Receipt>(),
  creditNotes: new Table<CreditNote>(),
  payouts: new Table<Payout>(),
  payeeDossiers: new Table<PayeeDossier>(),
});
