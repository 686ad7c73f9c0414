import { queryOptions } from '@tanstack/react-query';
import type { MoneyMovementRow, PayeeFinancialsRow, ProviderBalanceRow } from '../../../../contract/payments';
import { callAppRpc } from '../../../core/backend/backend';
import { mustHold, requireJsonMap } from '../../../core/backend/json_map';
import { formatMinorFixed } from '../../../core/text/money';

async function loadPayeeFinancials(): Promise<PayeeFinancialsRow> {
  const financials = requireJsonMap(await callAppRpc('my_kelapo_financials'));
  mustHold([...(financials.payments ?? []), ...(financials.payouts ?? [])], {
    amount_minor: 'number',
    currency: 'string',
    status: 'string',
  });
  return financials;
}

/** How far somebody has got with being paid, and what she was paid. */
export const payeeFinancialsProvider = queryOptions({
  queryKey: ['my_kelapo_financials'],
  queryFn: loadPayeeFinancials,
});

export interface ProviderBalance extends PayeeFinancialsRow {
  balance: ProviderBalanceRow[];
}

/** What is held for somebody, with all that has come in and gone out: read together, so that they agree. */
export const providerBalancePageProvider = queryOptions({
  queryKey: ['my_provider_balance', 'with_movements'],
  async queryFn(): Promise<ProviderBalance> {
    const [balance, financials] = await Promise.all([
      callAppRpc('my_provider_balance'),
      loadPayeeFinancials(),
    ]);
    return {
      balance: mustHold(balance ?? [], { currency: 'string', balance_minor: 'number' }),
      ...financials,
    };
  },
});

export interface MoneyMovement extends MoneyMovementRow {
  isIncoming: boolean;
  reference: string | null;
}

/** Payments and payouts in one list, the newest first. */
export function movementsOf({ payments, payouts }: Pick<PayeeFinancialsRow, 'payments' | 'payouts'>) {
  const movements: MoneyMovement[] = [
    ...(payments ?? []).map((payment) => ({ ...payment, isIncoming: true })),
    ...(payouts ?? []).map(({ destination, ...payout }) => ({
      ...payout,
      isIncoming: false,
      reference: destination,
    })),
  ];
  return movements.sort((one, other) => (other.date ?? '').localeCompare(one.date ?? ''));
}

/** "150.00 USD · 2000.00 CDF"; nothing before the first payment. */
export const totalReceived = ({ totals }: Pick<PayeeFinancialsRow, 'totals'>): string =>
  Object.entries(totals ?? {})
    .map(([currency, amount]) => formatMinorFixed(amount, currency))
    .join(' · ');
