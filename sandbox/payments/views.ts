import type { PaymentTables } from '../../contract/payments';
import type { Views } from '../engine/implementation';
import { statusOf } from './checkout';
import { factsOf } from './receipts';

export const paymentViews: Views<PaymentTables> = {
  /** Also for visitors: prices are shown before anybody signs up. */
  subscription_plans: (_caller, tables) =>
    tables.subscriptionPlans
      .all()
      .map(({ id, nameFr, nameEn, priceMinor, currency, revenueClass, kind, active }) => ({
        code: id,
        name_fr: nameFr,
        name_en: nameEn,
        price_minor: priceMinor,
        currency,
        revenue_class: revenueClass,
        kind,
        active,
      })),

  payments: ({ userId }, tables, { clock }) =>
    tables.payments
      .where((payment) => payment.userId === userId)
      .map((payment) => ({ id: payment.id, status: statusOf(payment, clock) })),

  receipts: ({ userId }, tables) =>
    tables.receipts
      .where(({ subscriptionId }) => tables.subscriptions.get(subscriptionId)?.userId === userId)
      .map((receipt) => ({ id: receipt.id, ...factsOf(receipt, tables) })),

  credit_notes: ({ userId }, tables) =>
    tables.creditNotes.all().flatMap(({ number, receiptId, reason, issuedAt }) => {
      const { subscriptionId, amountMinor, currency } = tables.receipts.mustGet(receiptId);
      if (tables.subscriptions.get(subscriptionId)?.userId !== userId) return [];
      return { number, amount_minor: amountMinor, currency, reason, issued_at: issuedAt };
    }),

  provider_payouts: ({ userId }, tables) =>
    tables.payouts
      .where(({ payeeUserId }) => payeeUserId === userId)
      .map(({ payeeUserId, amountMinor, currency, method, status, decidedAt, preparedAt }) => ({
        payee_user_id: payeeUserId,
        amount_minor: amountMinor,
        currency,
        method,
        status,
        decided_at: decidedAt,
        prepared_at: preparedAt,
      })),
};
