import { queryOptions } from '@tanstack/react-query';
import type { CreditNote } from '../../../contract/payments';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { mustHold } from '../../core/backend/json_map';
import { subscriptionPlansProvider } from './subscription_plans';
import { subscriptionStateProvider } from './subscription_state';

const newestFirst = { ascending: false, nullsFirst: false };
const mostPayouts = 50;

async function listReceipts() {
  const { rest } = await readBackendClient();
  const { data } = await rest.from('receipts').select().order('issued_at', newestFirst).throwOnError();
  return mustHold(data, {
    id: 'string',
    receipt_number: 'string',
    description_fr: 'string',
    description_en: 'string',
    currency: 'string',
    amount_minor: 'number',
    issued_at: 'string',
  });
}

async function listCreditNotes() {
  const { rest } = await readBackendClient();
  const { data } = await rest.from('credit_notes').select().order('issued_at', newestFirst).throwOnError();
  return mustHold(data, {
    number: 'string',
    amount_minor: 'number',
    currency: 'string',
    reason: 'string',
    issued_at: 'string',
  });
}

export const creditNotesProvider = queryOptions({
  queryKey: ['credit_notes'],
  queryFn: listCreditNotes,
  staleTime: 0,
});

/** The note with which a receipt's money was given back: only its reason names the receipt. */
export const noteFor = (notes: readonly CreditNote[], receiptNumber: string): CreditNote | undefined =>
  notes.find(({ reason }) => reason.includes(receiptNumber));

/** What a private doctor is owed and has been paid. */
async function loadProviderBalance(userId: string) {
  const balances = mustHold(await callAppRpc('my_provider_balance'), {
    currency: 'string',
    balance_minor: 'number',
  });
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('provider_payouts')
    .select('amount_minor, currency, method, status, decided_at, prepared_at')
    .eq('payee_user_id', userId)
    .order('prepared_at', newestFirst)
    .limit(mostPayouts)
    .throwOnError();
  const payouts = mustHold(data, { amount_minor: 'number', currency: 'string' });
  const hasNoEarnings = payouts.length === 0 && balances.every(({ balance_minor }) => balance_minor === 0);
  return { balances, payouts, hasNoEarnings };
}

export type ProviderBalance = Awaited<ReturnType<typeof loadProviderBalance>>;

/** Everything on the page of payments that has been paid, can be paid or is owed. */
export const billingPageDataProvider = (userId: string) =>
  queryOptions({
    queryKey: ['billing', userId],
    queryFn: async ({ client }) => {
      const [plans, receipts, creditNotes, balance] = await Promise.all([
        client.fetchQuery({ ...subscriptionPlansProvider, staleTime: 0 }),
        listReceipts(),
        client.fetchQuery(creditNotesProvider),
        loadProviderBalance(userId),
        // It tells which plan is hers: the others would go from under her finger.
        client.ensureQueryData(subscriptionStateProvider).catch(() => null),
      ]);
      return { plans, receipts, creditNotes, balance };
    },
  });

export const mySubscriptionsOverviewProvider = queryOptions({
  queryKey: ['my_subscriptions_overview'],
  queryFn: async () =>
    mustHold((await callAppRpc('my_subscriptions_overview')) ?? [], {
      status: 'string',
      name_fr: 'string',
      name_en: 'string',
      price_minor: 'number',
      currency: 'string',
      months_paid: 'number',
      total_paid_minor: 'number',
    }),
});

async function loadReceiptDetail(receiptId: string) {
  const receipt = await callAppRpc('receipt_detail', { p_receipt: receiptId });
  mustHold([receipt], {
    receipt_number: 'string',
    issued_at: 'string',
    payer_name: 'string',
    description_fr: 'string',
    description_en: 'string',
    amount_minor: 'number',
    currency: 'string',
  });
  return receipt;
}

/** A receipt never changes. */
export const receiptDetailProvider = (receiptId: string) =>
  queryOptions({
    queryKey: ['receipt_detail', receiptId],
    queryFn: () => loadReceiptDetail(receiptId),
    staleTime: Number.POSITIVE_INFINITY,
  });
