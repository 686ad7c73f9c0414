import { randomInt } from 'node:crypto';
import type { PaymentProcedures, PaymentRequests } from '../../contract/payments';
import { isCongolesePhone } from '../../contract/phone';
import { mayWork } from '../engine/at_work';
import type { Caller } from '../engine/caller';
import type { Clock } from '../engine/clock';
import type { Implementation, Requests } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { isApproved } from './approval';
import type { Payment, Subscription } from './tables';

/** How long a phone may take to approve, and somebody with a code to find an agent. */
const approvalTime = { minutes: 15 };
const agentTime = { days: 2 };

/** Money that an agent has taken waits for the second agent, however long he takes. */
const isLate = ({ expiresAt, collectedBy }: Payment, clock: Clock): boolean =>
  collectedBy === null && expiresAt <= clock.now();

export const statusOf = (payment: Payment, clock: Clock): Payment['status'] | 'expired' =>
  payment.status === 'pending' && isLate(payment, clock) ? 'expired' : payment.status;

const isWaiting = (payment: Payment, clock: Clock): boolean => statusOf(payment, clock) === 'pending';

type Ordered = Pick<Subscription, 'userId' | 'planCode' | 'organisationId' | 'followRequestId'>;

/** What the payment is for: a new subscription when it is the first one. */
function subscriptionFor({ tables, clock }: World, ordered: Ordered, payeeUserId: string | null) {
  const { userId, planCode, followRequestId } = ordered;
  const known = tables.subscriptions.find(
    (each) =>
      each.userId === userId && each.planCode === planCode && each.followRequestId === followRequestId,
  );
  const subscribedAt = clock.now();
  return (
    known ??
    tables.subscriptions.insert({ ...ordered, payeeUserId, subscribedAt, paidUntil: null, autoRenew: false })
  );
}

/** Stops whoever would pay what isn't hers to pay; answers the doctor who earns it, if any. */
function mustBeEligible(
  caller: Caller,
  tables: Tables,
  { planCode, followRequestId }: Ordered,
): string | null {
  const plan = tables.subscriptionPlans.get(planCode);
  const { kind } = tables.profiles.get(caller.userId) ?? {};
  if (!plan) throw new Refusal('PLAN_NOT_AVAILABLE');
  if (plan.kind !== 'PRIVATE_DOCTOR') {
    if (plan.kind !== kind || followRequestId !== null || !isApproved(caller.mustBeSignedIn(), tables))
      throw new Refusal('PLAN_NOT_ELIGIBLE');
    return null;
  }
  const follow = tables.followRequests.get(followRequestId);
  if (follow?.kind !== 'PRIVATE' || follow.status !== 'ACCEPTED') throw new Refusal('PLAN_NOT_ELIGIBLE');
  caller.mustActFor(follow.patientId);
  // Nobody pays for a month without a doctor.
  if (!mayWork(tables, follow.doctorUserId)) throw new Refusal('PLAN_NOT_ELIGIBLE');
  return follow.doctorUserId;
}

/** Nobody pays for a month with a doctor who may not work any more; money that an agent holds is given back. */
export function endPaymentsForNobody({ tables }: World): void {
  for (const { id, subscriptionId, status, collectedBy } of tables.payments.all()) {
    const { payeeUserId } = tables.subscriptions.mustGet(subscriptionId);
    if (status !== 'pending' || collectedBy !== null) continue;
    if (payeeUserId !== null && !mayWork(tables, payeeUserId)) {
      tables.payments.update(id, { status: 'failed' });
    }
  }
}

/** A payment that is over is never taken up again. */
export function mustStillWait(id: string, world: World): Readonly<Payment> {
  endPaymentsForNobody(world);
  const payment = world.tables.payments.mustGet(id);
  if (!isWaiting(payment, world.clock)) throw new Refusal('ALREADY_DECIDED', 409);
  return payment;
}

/**
 * A payment for which money comes that way. Whoever has paid it by the other way meanwhile has paid another month; the
 * same money is never taken twice.
 */
export function mustTakeMoney(id: string, way: Payment['paidBy'][number], world: World): Readonly<Payment> {
  const payment = world.tables.payments.mustGet(id);
  const isPaidOtherwise = payment.paidBy.length > 0 && !payment.paidBy.includes(way);
  return isPaidOtherwise && !isLate(payment, world.clock) ? payment : mustStillWait(id, world);
}

function mustBeTheirs(id: string, caller: Caller, world: World): Readonly<Payment> {
  caller.must(world.tables.payments.mustGet(id).userId === caller.userId);
  return mustStillWait(id, world);
}

type CheckoutProcedures = Pick<PaymentProcedures, 'create_subscription_checkout' | 'request_manual_payment'>;

export const checkoutProcedures: Implementation<CheckoutProcedures> = {
  create_subscription_checkout(params, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const { p_plan_code: planCode, p_idempotency_key: idempotencyKey } = params;
    const { p_org_id: organisationId = null, p_private_relationship_id: followRequestId = null } = params;
    const ordered = { userId, planCode, organisationId, followRequestId };
    const known = tables.payments.find(
      (payment) => payment.userId === userId && payment.idempotencyKey === idempotencyKey,
    );
    if (known) return checkoutOf(known);

    if (organisationId) caller.mustManage(organisationId);
    const subscription = subscriptionFor(world, ordered, mustBeEligible(caller, tables, ordered));
    const isInProgress = tables.payments.find(
      (payment) => payment.subscriptionId === subscription.id && isWaiting(payment, world.clock),
    );
    if (isInProgress) throw new Refusal('PAYMENT_ALREADY_IN_PROGRESS', 409);
    const { priceMinor = 0, currency = '' } = tables.subscriptionPlans.get(planCode) ?? {};
    return checkoutOf(
      tables.payments.insert({
        subscriptionId: subscription.id,
        userId,
        idempotencyKey,
        amountMinor: priceMinor,
        currency,
        status: 'pending',
        expiresAt: world.clock.now(approvalTime),
        phone: null,
        code: null,
        collectedBy: null,
        paidBy: [],
        createdAt: world.clock.now(),
      }),
    );
  },

  request_manual_payment({ p_payment }, caller, tables, world) {
    const payment = mustBeTheirs(p_payment, caller, world);
    const code = payment.code ?? String(randomInt(100_000_000)).padStart(8, '0');
    tables.payments.update(payment.id, { code, expiresAt: world.clock.now(agentTime) });
    return { payment_code: code };
  },
};

const checkoutOf = ({ id, amountMinor, currency }: Payment) => ({
  payment_id: id,
  amount_minor: amountMinor,
  currency,
});

export const paymentRequests: Requests<PaymentRequests> = {
  'POST /payments/{payment}/initiate'({ body: { phone }, parts }, caller, tables, world) {
    const payment = mustBeTheirs(parts.payment, caller, world);
    if (!isCongolesePhone(phone)) throw new Refusal('INVALID_PHONE');
    tables.payments.update(payment.id, { phone });
    return { status: 'pending' };
  },
};
