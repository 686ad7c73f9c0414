import {
  type CatalogueOfferRow,
  type InsurancePlanProcedures,
  type InsurancePlanTables,
  planCurrency,
} from '../../contract/coverage/plans';
import { shortestText } from '../../contract/written_texts';
import type { Implementation, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { zoneLabel } from '../geo/zones';
import type { Tables } from '../tables';
import { mustDecideFor } from './may_decide';
import type { InsurancePlan } from './tables';

const insurerTypes: readonly string[] = ['INSURANCE', 'MUTUAL'];

const monthsIn = { MONTHLY: 1, QUARTERLY: 3, YEARLY: 12 };

const monthlyPremium = ({ premiumMinor, period }: InsurancePlan) => premiumMinor / monthsIn[period];

/** What an organisation offers now, the cheapest first. */
export const offeredBy = ({ insurancePlans }: Tables, organisationId: string): Readonly<InsurancePlan>[] =>
  insurancePlans
    .where((plan) => plan.organisationId === organisationId && plan.active)
    .sort((one, other) => monthlyPremium(one) - monthlyPremium(other));

const asOffered = (plan: InsurancePlan): CatalogueOfferRow => ({
  offer_id: plan.id,
  name: plan.name,
  premium_minor: plan.premiumMinor,
  currency: planCurrency,
  period: plan.period,
  description: plan.description,
  coverage: plan.coverage,
  waiting_days: plan.waitingDays,
  max_dependants: plan.maxDependants,
  payment_terms: plan.paymentTerms,
});

const isShare = (percent: number) => percent >= 0 && percent <= 100;
const isCount = (count: number) => Number.isInteger(count) && count >= 0;

export const planProcedures: Implementation<InsurancePlanProcedures> = {
  insurance_catalog(_params, caller, tables) {
    caller.mustBeSignedIn();
    return tables.organisations
      .where(({ type, status }) => insurerTypes.includes(type) && status === 'VERIFIED')
      .map(({ id, legalName, type, zoneCode, details }) => ({
        org_id: id,
        name: legalName,
        type,
        zone_label: zoneLabel(zoneCode),
        claims_contact: typeof details.claims_contact === 'string' ? details.claims_contact : null,
        // The first one's premium is the one that the list tells.
        offers: offeredBy(tables, id)
          .sort((one, other) => one.premiumMinor - other.premiumMinor)
          .map(asOffered),
      }));
  },

  publish_insurance_offer(params, caller, tables, { clock }) {
    mustDecideFor(caller, params.p_org);
    const { type = '', status } = tables.organisations.get(params.p_org) ?? {};
    caller.must(insurerTypes.includes(type) && status === 'VERIFIED');
    const isSound =
      params.p_name.trim().length >= shortestText &&
      params.p_premium_minor > 0 &&
      [params.p_premium_minor, params.p_waiting_days, params.p_max_dependants].every(isCount) &&
      params.p_currency === planCurrency &&
      params.p_coverage.length > 0 &&
      params.p_coverage.every(({ percent }) => isShare(percent));
    if (!isSound) throw new Refusal('FIELDS_MISSING');
    tables.insurancePlans.insert({
      organisationId: params.p_org,
      name: params.p_name,
      description: params.p_description || null,
      premiumMinor: params.p_premium_minor,
      period: params.p_period,
      waitingDays: params.p_waiting_days,
      maxDependants: params.p_max_dependants,
      paymentTerms: params.p_payment_terms || null,
      coverage: params.p_coverage.map((line) => ({ ...line, excluded: false })),
      exclusions: null,
      renewalTerms: null,
      active: true,
      createdAt: clock.now(),
    });
    return null;
  },

  set_insurance_offer_active({ p_offer, p_active }, caller, tables) {
    mustDecideFor(caller, tables.insurancePlans.mustGet(p_offer).organisationId);
    tables.insurancePlans.update(p_offer, { active: p_active });
    return null;
  },
};

export const planViews: Views<InsurancePlanTables> = {
  insurance_offers: (caller, tables) =>
    tables.insurancePlans
      .where(({ organisationId }) => caller.manages(organisationId))
      .map(({ id, organisationId, name, premiumMinor, period, active, createdAt }) => ({
        id,
        insurer_org_id: organisationId,
        name,
        premium_minor: premiumMinor,
        currency: planCurrency,
        period,
        active,
        created_at: createdAt,
      })),
};
