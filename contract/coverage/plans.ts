export interface InsurancePlanProcedures {
  /** Every insurer and mutual that members can join, each with the plans that it offers now, the cheapest first. */
  insurance_catalog: { answer: CatalogueOrganisationRow[] | null };
  publish_insurance_offer: {
    params: {
      p_org: string;
      p_name: string;
      p_description: string;
      p_premium_minor: number;
      p_currency: typeof planCurrency;
      p_period: PremiumPeriod;
      p_waiting_days: number;
      p_max_dependants: number;
      p_payment_terms: string;
      p_coverage: PublishedCoverage[];
    };
    answer: null;
  };
  /** A plan that is off leaves the catalogue; whoever has joined it keeps it. */
  set_insurance_offer_active: { params: { p_offer: string; p_active: boolean }; answer: null };
}

export interface InsurancePlanTables {
  insurance_offers: InsuranceOfferRow;
}

/** In which plans are priced, and so what is agreed on for them; a verdict and an invoice name their own. */
export const planCurrency = 'USD' as const;

export type PremiumPeriod = 'MONTHLY' | 'QUARTERLY' | 'YEARLY';

/** In the order in which every list shows them. */
export const serviceCategories = [
  'CONSULTATION',
  'TELECONSULTATION',
  'PHARMACY',
  'LAB',
  'IMAGING',
  'HOSPITALIZATION',
  'EMERGENCY',
  'OTHER',
] as const;
export type ServiceCategory = (typeof serviceCategories)[number];

/** What a plan pays of one kind of care. */
export interface PublishedCoverage {
  category: ServiceCategory;
  percent: number;
  /** The insurer has to approve the care beforehand. */
  preauthorization: boolean;
}

export interface CatalogueOrganisationRow {
  org_id: string;
  name: string;
  /** "MUTUAL" or another one. */
  type: string;
  zone_label: string | null;
  claims_contact: string | null;
  offers: CatalogueOfferRow[] | null;
}

export interface CatalogueOfferRow {
  offer_id: string;
  name: string;
  premium_minor: number;
  currency: string;
  period: PremiumPeriod | null;
  description: string | null;
  coverage: (PublishedCoverage & { excluded: boolean | null })[] | null;
  waiting_days: number | null;
  max_dependants: number | null;
  payment_terms: string | null;
}

/** A plan as its own organisation sees it. */
export interface InsuranceOfferRow {
  id: string;
  insurer_org_id: string;
  name: string;
  premium_minor: number;
  currency: string;
  period: PremiumPeriod;
  active: boolean;
  created_at: string;
}
