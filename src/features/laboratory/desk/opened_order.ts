import { queryOptions } from '@tanstack/react-query';
import type { OpenedLabOrder } from '../../../../contract/laboratory';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { isSureRefusal } from '../../../core/errors/refusal';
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

/** As it stands on a tube; that of a request is longer. */
const tubeCode = /^TV\w{1,12}$/i;

const noOrder: OpenedLabOrder = {
  available: false,
  status: 'NOT_FOUND',
  patient_name: null,
  patient_birth_year: null,
  clinical_info: null,
  lab_order_id: null,
  items: null,
};

async function openLabOrder(organisationId: string, token: string) {
  const isTube = tubeCode.test(token);
  const order = await callAppRpc('lab_open_order', { p_token: token, p_org: organisationId }).catch(
    (failure) => {
      // Not every backend knows whose a tube is.
      if (isTube && isSureRefusal(failure)) return noOrder;
      throw failure;
    },
  );
  if (!order) throw new Error('The backend has opened no request');
  const tube =
    isTube && order.available !== true
      ? await callAppRpc('find_specimen', { p_code: token, p_org: organisationId })
      : null;
  const items = order.available === true ? (order.items ?? []) : [];
  const results = await readResults(items.map(({ item_id }) => item_id));
  return { order, items, results, token, tube };
}

export type OpenedOrder = Awaited<ReturnType<typeof openLabOrder>>;

export const openedOrderProvider = (organisationId: string, { token, number }: Opening) =>
  queryOptions({
    queryKey: ['lab_open_order', organisationId, token, number],
    queryFn: () => openLabOrder(organisationId, token),
    staleTime: Number.POSITIVE_INFINITY,
  });
