import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';
import { mustStillWait, mustTakeMoney } from './checkout';
import { balancesOf } from './earnings';
import { issueCreditNote, succeed } from './receipts';
import type { Payment } from './tables';

const nameOf = ({ profiles }: Tables, userId: string | null | undefined): string =>
  profiles.get(userId)?.fullName ?? '';

const money = ({ amountMinor, currency }: { amountMinor: number; currency: string }) =>
  `${(amountMinor / 100).toFixed(2)} ${currency}`;

/** An expired payment stands there too: taking a decision on it is refused. */
const payments =
  (way: Payment['paidBy'][number], matches: (payment: Payment) => boolean) => (tables: Tables) =>
    tables.payments
      .where((payment) => payment.status !== 'failed' && !payment.paidBy.includes(way) && matches(payment))
      .map((payment) => ({
        id: payment.id,
        label: [nameOf(tables, payment.userId), money(payment), payment.phone, payment.code]
          .filter(Boolean)
          .join(', '),
      }));

const isAskedByPhone: Decision['subjects'] = payments('PHONE', ({ phone }) => phone !== null);

/** What payers do on their phones, agents at their desks, and the operator's accountants. */
export const paymentDecisions: Record<string, Decision> = {
  approve_mobile_payment: {
    title: 'Approve, on the payer’s phone, a payment by mobile money',
    subjects: isAskedByPhone,
    decide(id, world) {
      const payment = mustTakeMoney(id, 'PHONE', world);
      const providerReference = `SIM-${id.slice(0, 8).toUpperCase()}`;
      succeed(payment, 'PHONE', { method: null, provider: 'TEST', providerReference }, world);
    },
  },
  decline_mobile_payment: {
    title: 'Refuse, on the payer’s phone, a payment by mobile money',
    subjects: isAskedByPhone,
    decide(id, world) {
      const { code } = mustStillWait(id, world);
      // An agent may still take the money.
      world.tables.payments.update(id, code === null ? { status: 'failed' } : { phone: null });
    },
  },
  collect_payment: {
    title: 'Take, as an agent, the money for a payment code',
    subjects: payments('AGENT', ({ code, collectedBy }) => code !== null && collectedBy === null),
    fields: { agent: 'Agent' },
    decide: (id, world, { agent }) =>
      void world.tables.payments.update(mustTakeMoney(id, 'AGENT', world).id, {
        collectedBy: agent || 'Agent 1',
      }),
  },
  confirm_payment: {
    title: 'Confirm, as a second agent, that the money was taken',
    subjects: payments('AGENT', ({ collectedBy }) => collectedBy !== null),
    fields: { agent: 'Agent' },
    decide(id, world, { agent }) {
      const payment = mustTakeMoney(id, 'AGENT', world);
      if ((agent || 'Agent 2') === payment.collectedBy) throw new Refusal('FORBIDDEN');
      succeed(
        payment,
        'AGENT',
        { method: 'CASH', provider: 'MANUAL', providerReference: payment.code },
        world,
      );
    },
  },
  refund_payment: {
    title: 'Give a payment back',
    subjects: (tables) =>
      tables.receipts
        .where(({ id }) => !tables.creditNotes.find(({ receiptId }) => receiptId === id))
        .map((receipt) => {
          const payer = nameOf(tables, tables.subscriptions.get(receipt.subscriptionId)?.userId);
          return { id: receipt.id, label: `${payer}, ${receipt.number}, ${money(receipt)}` };
        }),
    fields: { reason: 'Reason' },
    decide: (id, world, { reason }) => issueCreditNote(world, id, reason || 'Paiement en double'),
  },
  pay_doctor: {
    title: 'Pay a private doctor what she has earned',
    subjects: (tables) =>
      tables.professionals.all().flatMap(({ id }) => {
        const owed = balancesOf(tables, id).filter(({ amountMinor }) => amountMinor > 0);
        return owed.length > 0 ? { id, label: `${nameOf(tables, id)}, ${owed.map(money).join(', ')}` } : [];
      }),
    decide(payeeUserId, world) {
      const { tables, clock } = world;
      for (const { amountMinor, currency } of balancesOf(tables, payeeUserId)) {
        if (amountMinor <= 0) continue;
        const now = clock.now();
        tables.payouts.insert({
          payeeUserId,
          amountMinor,
          currency,
          method: 'MOBILE_MONEY',
          status: 'PAID',
          preparedAt: now,
          decidedAt: now,
        });
      }
      world.notify(payeeUserId, { category: 'PAYOUT_PAID', titleKey: 'notifPayoutPaid' });
    },
  },
};
