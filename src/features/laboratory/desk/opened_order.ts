import { queryOptions } from '@tanstack/react-query';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import type { Opening } from '../../../core/form/opened_by_code';

/**
 * What the laboratory has entered, the newest version first. It alone counts: an earlier one that nobody has validated
 * was mistyped.
 */
async function readResults(itemIds: readonly string[]) {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('lab_results')
    .select('id, order_item_id, status, value_numeric, value_text, unit, flag, is_critical')
    .in('order_item_id', itemIds)
    .in('status', ['PRELIMINARY', 'VALIDATED'])
    .order('version', { ascending: false })
    .throwOnError();
  return data;
}

export type EnteredResult = Awaited<ReturnType<typeof readResults>>[number];

export const enteredResultsProvider = (itemId: string) =>
  queryOptions({
    queryKey: ['lab_results', itemId],
    queryFn: () => readResults([itemId]),
    staleTime: 0,
  });

async function readOrder(organisationId: string, token: string) {
  const order = await callAppRpc('lab_open_order', { p_token: token, p_org: organisationId });
  if (!order) throw new Error('The backend has opened no request');
  const items = order.available === true ? (order.items ?? []) : [];
  const results = await readResults(items.map(({ item_id }) => item_id));
  return { order, items, results, token };
}

export type OpenedOrder = Awaited<ReturnType<typeof readOrder>>;

export const openedOrderProvider = (organisationId: string, { token, number }: Opening) =>
  queryOptions({
    queryKey: ['lab_open_order', organisationId, token, number],
    queryFn: () => readOrder(organisationId, token),
    staleTime: Number.POSITIVE_INFINITY,
  });
