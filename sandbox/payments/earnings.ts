import type { PayeeFinancialsRow, PaymentProcedures } from '../../contract/payments';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { statusOf } from './checkout';
import { payeeDossiersOf } from './payee_dossiers';
import { isGivenBack } from './receipts';
import type { Payout, Receipt } from './tables';

export interface Balance {
  currency: string;
  amountMinor: number;
}

/** What patients have paid somebody, also what was given back to them. */
function receiptsFor({ receipts, subscriptions }: Tables, payeeUserId: string): Readonly<Receipt>[] {
  return receipts.where(
    ({ subscriptionId }) => subscriptions.get(subscriptionId)?.payeeUserId === payeeUserId,
  );
}

function sumsOf(amounts: readonly Balance[]): Map<string, number> {
  const sums = new Map<string, number>();
  for (const { currency, amountMinor } of amounts)
    sums.set(currency, (sums.get(currency) ?? 0) + amountMinor);
  return sums;
}

const receivedBy = (tables: Tables, payeeUserId: string) =>
  receiptsFor(tables, payeeUserId).filter((receipt) => !isGivenBack(tables, receipt));

/** What patients have paid for somebody and hasn't been handed on yet. */
export function balancesOf(tables: Tables, payeeUserId: string): Balance[] {
  const paidOut = tables.payouts
    .where((payout) => payout.payeeUserId === payeeUserId && payout.status === 'PAID')
    .map(({ currency, amountMinor }) => ({ currency, amountMinor: -amountMinor }));
  const sums = sumsOf([...receivedBy(tables, payeeUserId), ...paidOut]);
  return [...sums].map(([currency, amountMinor]) => ({ currency, amountMinor }));
}

const newestFirst = (one: { date: string | null }, other: { date: string | null }): number =>
  (other.date ?? '').localeCompare(one.date ?? '');

function paymentsTo({ tables, clock }: World, payeeUserId: string): PayeeFinancialsRow['payments'] {
  const received = receiptsFor(tables, payeeUserId).map((receipt) => ({
    amount_minor: receipt.amountMinor,
    currency: receipt.currency,
    status: isGivenBack(tables, receipt) ? 'refunded' : 'succeeded',
    date: receipt.issuedAt,
    reference: receipt.number,
  }));
  // A payment that succeeded is there by its receipt.
  const others = tables.payments
    .where(
      ({ subscriptionId, status }) =>
        status !== 'succeeded' && tables.subscriptions.get(subscriptionId)?.payeeUserId === payeeUserId,
    )
    .map((payment) => ({
      amount_minor: payment.amountMinor,
      currency: payment.currency,
      status: statusOf(payment, clock) === 'pending' ? 'pending' : 'failed',
      date: payment.createdAt,
      reference: null,
    }));
  return [...received, ...others].sort(newestFirst);
}

const destinationOf = ({ profiles }: Tables, { payeeUserId }: Payout): string =>
  `Mobile money ••${profiles.get(payeeUserId)?.phone?.slice(-3) ?? ''}`;

export const earningProcedures: Implementation<
  Pick<PaymentProcedures, 'my_provider_balance' | 'my_kelapo_financials'>
> = {
  my_provider_balance: (_params, caller, tables) =>
    balancesOf(tables, caller.mustBeSignedIn()).map(({ currency, amountMinor }) => ({
      currency,
      balance_minor: amountMinor,
    })),

  my_kelapo_financials(_params, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    return {
      beneficiaries: payeeDossiersOf(world, userId),
      totals: Object.fromEntries(sumsOf(receivedBy(tables, userId))),
      payments: paymentsTo(world, userId),
      payouts: tables.payouts
        .where(({ payeeUserId }) => payeeUserId === userId)
        .map((payout) => ({
          amount_minor: payout.amountMinor,
          currency: payout.currency,
          status: payout.status,
          date: payout.decidedAt ?? payout.preparedAt,
          destination: destinationOf(tables, payout),
        }))
        .sort(newestFirst),
    };
  },
};
