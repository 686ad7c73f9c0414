import type { AccountKind } from '../account/tables';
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
  subscribedAt: string;
  /** The end of the last month that has been paid; none before the first payment. */
  paidUntil: string | null;
  autoRenew: boolean;
}

export const createPaymentTables = () => ({
  subscriptionPlans: new Table<SubscriptionPlan>(),
  subscriptions: new Table<Subscription>(),
});
