export interface PaymentProcedures {
  my_subscription_state: { answer: SubscriptionStateRow };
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

export interface PaymentTables {
  subscription_plans: SubscriptionPlanRow;
}

export interface SubscriptionPlanRow {
  code: string;
  name_fr: string;
  name_en: string;
  price_minor: number;
  currency: string;
  /** Who earns it: the platform, or the doctor whom a patient engages. */
  revenue_class: 'TUVELA_REVENUE' | 'PROVIDER_REVENUE';
  kind: string;
  active: boolean;
}
