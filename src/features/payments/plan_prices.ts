import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../../core/backend/backend';
import type { MoneyAmount } from '../../core/text/money';

async function readPlanPrices(): Promise<Map<string, MoneyAmount>> {
  const { rest } = await readBackendClient();
  const { data, error } = await rest
    .from('subscription_plans')
    .select('code, price_minor, currency')
    .eq('revenue_class', 'TUVELA_REVENUE')
    .eq('active', true);
  if (error) throw error;
  return new Map(
    data.map(({ code, price_minor, currency }) => [code, { amount: price_minor, currency: currency.trim() }]),
  );
}

/** The monthly prices of the platform's own plans, by plan code. Visitors may read them too. */
export const planPricesProvider = queryOptions({
  queryKey: ['subscription_plans', 'prices'],
  queryFn: readPlanPrices,
});
