import { queryOptions } from '@tanstack/react-query';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import type { Opening } from '../../../core/form/opened_by_code';

/** The values that are entered and that nobody has validated yet. */
async function readPreliminaryResults(itemIds: readonly string[]) {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('lab_results')
    .select('id, order_item_id, value_numeric, value_text, unit, flag')
    .in('order_item_id', itemIds)
    .eq('status', 'PRELIMINARY')
    .throwOnError();
  return data;
}

/** The tests that have a result which patients see: entering another one corrects it. */
async function readValidatedItems(itemIds: readonly string[]): Promise<string[]> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('lab_results')
    .select('order_item_id')
    .in('order_item_id', itemIds)
    .eq('status', 'VALIDATED')
    .throwOnError();
  return data.map(({ order_item_id }) => order_item_id);
}

export type PreliminaryResult = Awaited<ReturnType<typeof readPreliminaryResults>>[number];

export const preliminaryResultsProvider = (itemId: string) =>
  queryOptions({
    queryKey: ['lab_results', itemId],
    queryFn: () => readPreliminaryResults([itemId]),
  });

async function readOrder(organisationId: string, token: string) {
  const order = await callAppRpc('lab_open_order', { p_token: token, p_org: organisationId });
  if (!order) throw new Error('The backend has opened no request');
  const items = order.available === true ? (order.items ?? []) : [];
  const itemIds = items.map(({ item_id }) => item_id);
  const [results, validated] = await Promise.all([
    readPreliminaryResults(itemIds),
    readValidatedItems(itemIds),
  ]);
  return { order, items, results, validated, token };
}

export type OpenedOrder = Awaited<ReturnType<typeof readOrder>>;

export const openedOrderProvider = (organisationId: string, { token, number }: Opening) =>
  queryOptions({
    queryKey: ['lab_open_order', organisationId, token, number],
    queryFn: () => readOrder(organisationId, token),
    staleTime: Number.POSITIVE_INFINITY,
  });
