import type { PaymentProcedures, SubscriptionStatus } from '../../contract/payments';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { isApproved } from './approval';
import { checkoutProcedures } from './checkout';
import { earningProcedures } from './earnings';
import { factsOf, paidFor } from './receipts';
import type { Subscription } from './tables';

const company = {
  legal_name: 'Tuvela SARL',
  rccm: 'CD/KNG/RCCM/26-B-00417',
  id_nat: '01-F4300-N04417K',
  nif: null,
  address: '41, avenue des Manguiers, Kinshasa',
};

/** How long after the end of a paid month a subscription is merely late. */
const graceTime = { days: -7 };

function stateOf({ paidUntil }: Subscription, { clock }: World): SubscriptionStatus {
  if (paidUntil === null) return 'PENDING_PAYMENT';
  if (paidUntil > clock.now()) return 'ACTIVE';
  return paidUntil > clock.now(graceTime) ? 'PAST_DUE' : 'EXPIRED';
}

export const paymentProcedures: Implementation<PaymentProcedures> = {
  ...checkoutProcedures,
  ...earningProcedures,

  my_subscription_state(_params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    const { kind = 'PATIENT' } = tables.profiles.get(userId) ?? {};
    const organisation = tables.organisations.find(({ ownerUserId }) => ownerUserId === userId);
    const subscription = tables.subscriptions.find(
      (each) => each.userId === userId && tables.subscriptionPlans.get(each.planCode)?.kind === kind,
    );
    const plan =
      tables.subscriptionPlans.get(subscription?.planCode) ??
      tables.subscriptionPlans.find((offered) => offered.kind === kind && offered.active);
    return {
      approved: isApproved(userId, tables),
      active: (subscription?.paidUntil ?? '') > clock.now(),
      price_minor: plan?.priceMinor ?? null,
      currency: plan?.currency ?? null,
      org_id: organisation?.id ?? null,
      plan_code: plan?.id ?? null,
    };
  },

  my_subscriptions_overview(_params, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    return tables.subscriptions
      .where((each) => each.userId === userId)
      .map((subscription) => {
        const { id, planCode, payeeUserId, organisationId, subscribedAt, paidUntil, autoRenew } =
          subscription;
        const plan = tables.subscriptionPlans.mustGet(planCode);
        const paid = paidFor(tables, id);
        const status = stateOf(subscription, world);
        return {
          revenue_class: plan.revenueClass,
          up_to_date: status === 'ACTIVE',
          status,
          name_fr: plan.nameFr,
          name_en: plan.nameEn,
          payee_name: tables.profiles.get(payeeUserId)?.fullName ?? null,
          org_name: tables.organisations.get(organisationId)?.legalName ?? null,
          price_minor: plan.priceMinor,
          currency: plan.currency,
          subscribed_at: subscribedAt,
          first_paid_at: paid[0]?.issuedAt ?? null,
          last_paid_at: paid.at(-1)?.issuedAt ?? null,
          period_end: paidUntil,
          months_paid: paid.length,
          total_paid_minor: paid.reduce((total, { amountMinor }) => total + amountMinor, 0),
          auto_renew: autoRenew,
        };
      });
  },

  receipt_detail({ p_receipt }, caller, tables) {
    const receipt = tables.receipts.mustGet(p_receipt);
    const { userId } = tables.subscriptions.mustGet(receipt.subscriptionId);
    caller.must(userId === caller.userId);
    return {
      ...factsOf(receipt, tables),
      company,
      payer_name: tables.profiles.get(userId)?.fullName ?? '',
      provider_reference: receipt.providerReference,
      fiscal_invoice: false,
    };
  },
};
