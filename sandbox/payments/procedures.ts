import type { PaymentProcedures } from '../../contract/payments';
import type { Implementation } from '../engine/implementation';

export const paymentProcedures: Implementation<PaymentProcedures> = {
  my_subscription_state(_params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    const { kind = 'PATIENT', identityStatus } = tables.profiles.get(userId) ?? {};
    const organisation = tables.organisations.find(({ ownerUserId }) => ownerUserId === userId);
    const { status } = organisation ?? tables.professionals.get(userId) ?? {};
    const subscription = tables.subscriptions.find(
      (each) => each.userId === userId && tables.subscriptionPlans.get(each.planCode)?.kind === kind,
    );
    const plan =
      tables.subscriptionPlans.get(subscription?.planCode) ??
      tables.subscriptionPlans.find((offered) => offered.kind === kind && offered.active);
    return {
      approved: (kind === 'PATIENT' ? identityStatus : status) === 'VERIFIED',
      active: (subscription?.paidUntil ?? '') > clock.now(),
      price_minor: plan?.priceMinor ?? null,
      currency: plan?.currency ?? null,
      org_id: organisation?.id ?? null,
      plan_code: plan?.id ?? null,
    };
  },
};
