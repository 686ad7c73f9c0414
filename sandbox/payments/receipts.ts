import { startFollowing } from '../care_team/follow_requests';
import { mayWork } from '../engine/at_work';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import type { Payment, Receipt, Subscription } from './tables';

const numberOf = (prefix: string, issuedAt: string, count: number): string =>
  `${prefix}${issuedAt.slice(2, 4)}-${String(count + 1).padStart(5, '0')}`;

/** Writes down that money has been paid. */
export function issueReceipt(
  { receipts }: Tables,
  receipt: Omit<Receipt, 'id' | 'number'> & { id?: string },
): Readonly<Receipt> {
  return receipts.insert({ ...receipt, number: numberOf('R', receipt.issuedAt, receipts.all().length) });
}

export const isGivenBack = ({ creditNotes }: Tables, { id }: Receipt): boolean =>
  creditNotes.find(({ receiptId }) => receiptId === id) !== undefined;

/** What has been paid for a subscription and wasn't given back, the oldest first. */
export const paidFor = (tables: Tables, subscriptionId: string): Readonly<Receipt>[] =>
  tables.receipts.where(
    (receipt) => receipt.subscriptionId === subscriptionId && !isGivenBack(tables, receipt),
  );

const msPerMonth = 30 * 86_400_000;

/** Gives a payment back: the month that it has bought is no longer paid, and the payer is told. */
export function issueCreditNote(world: World, receiptId: string, reason: string): void {
  const { creditNotes, receipts, subscriptions } = world.tables;
  const issuedAt = world.clock.now();
  const { number: receiptNumber, subscriptionId } = receipts.mustGet(receiptId);
  creditNotes.insert({
    number: numberOf('A', issuedAt, creditNotes.all().length),
    receiptId,
    // The note names its receipt nowhere else.
    reason: `${reason} (${receiptNumber})`,
    issuedAt,
  });
  const { id, userId, paidUntil } = subscriptions.mustGet(subscriptionId);
  const isStillPaid = paidUntil !== null && paidFor(world.tables, id).length > 0;
  subscriptions.update(id, {
    paidUntil: isStillPaid ? new Date(Date.parse(paidUntil) - msPerMonth).toISOString() : null,
  });
  world.notify(userId, { category: 'REFUND_PAID', titleKey: 'notifRefundPaid' });
}

/** The end of one more month: an early payment loses no day. */
function nextEnd({ paidUntil }: Subscription, { clock }: World): string {
  const start = Math.max(Date.parse(paidUntil ?? '') || 0, Date.parse(clock.now()));
  return new Date(start + msPerMonth).toISOString();
}

/** What a receipt says in the list and by itself. */
export function factsOf(receipt: Receipt, { subscriptions, subscriptionPlans, profiles }: Tables) {
  const { planCode, payeeUserId } = subscriptions.mustGet(receipt.subscriptionId);
  const { nameFr, nameEn } = subscriptionPlans.mustGet(planCode);
  return {
    receipt_number: receipt.number,
    issued_at: receipt.issuedAt,
    description_fr: `Abonnement : ${nameFr}`,
    description_en: `Subscription: ${nameEn}`,
    payee_name: profiles.get(payeeUserId)?.fullName ?? null,
    amount_minor: receipt.amountMinor,
    currency: receipt.currency,
    method: receipt.method,
    provider: receipt.provider,
  };
}

type Means = Pick<Receipt, 'method' | 'provider' | 'providerReference'>;

/** The money has arrived: the subscription runs, the payer gets her receipt, and a paid doctor begins. */
export function succeed(payment: Payment, way: Payment['paidBy'][number], means: Means, world: World): void {
  const { tables, clock } = world;
  const { id, subscriptionId, userId, amountMinor, currency } = payment;
  const subscription = tables.subscriptions.mustGet(subscriptionId);
  tables.payments.update(id, { status: 'succeeded', paidBy: [...payment.paidBy, way] });
  tables.subscriptions.update(subscriptionId, { paidUntil: nextEnd(subscription, world) });
  const issuedAt = clock.now();
  const receipt = issueReceipt(tables, { ...means, subscriptionId, amountMinor, currency, issuedAt });
  const { payeeUserId } = subscription;
  // Her approval has ended while an agent held the money: it has bought nothing.
  if (payeeUserId !== null && !mayWork(tables, payeeUserId)) {
    issueCreditNote(world, receipt.id, 'Médecin indisponible sur Tuvela');
    tables.subscriptions.update(subscriptionId, { paidUntil: subscription.paidUntil });
    return;
  }
  const follow = tables.followRequests.get(subscription.followRequestId);
  if (follow) startFollowing(world, follow.patientId, follow.doctorUserId, 'PRIVATE');
  world.notify(userId, {
    category: 'PAYMENT_SUCCEEDED',
    titleKey: 'notifPaymentSucceeded',
    payload: { receipt_id: receipt.id },
  });
}
