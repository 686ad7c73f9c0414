import { queryOptions } from '@tanstack/react-query';
import type { PrescriptionActivityRow, SentOrderRow } from '../../../../contract/pharmacy/my_prescriptions';
import { nextOrderStatuses } from '../../../../contract/pharmacy/orders';
import { callAppRpc } from '../../../core/backend/backend';
import { requireJsonMap } from '../../../core/backend/json_map';
import { vocabulary } from '../../../core/text/vocabulary';

/** With this key the purchases of every prescription are read again. */
export const prescriptionActivity = { queryKey: ['prescription_activity'] };

/** What was bought and ordered of one prescription. */
export const prescriptionActivityProvider = (prescriptionId: string) =>
  queryOptions({
    queryKey: [...prescriptionActivity.queryKey, prescriptionId],
    queryFn: async () =>
      requireJsonMap(await callAppRpc('prescription_activity', { p_prescription: prescriptionId })),
    staleTime: 0,
  });

/** How an order stands, as the patient is told; the pharmacy has words of its own. */
export const sentOrderStatuses = vocabulary(
  {
    SUBMITTED: ['envoyée', 'sent'],
    ACCEPTED: ['acceptée', 'accepted'],
    READY: ['prête', 'ready'],
    OUT_FOR_DELIVERY: ['en livraison', 'on its way'],
    COMPLETED: ['remise', 'handed over'],
    REJECTED: ['refusée', 'declined'],
  },
  ['annulée', 'cancelled'],
);

/** What was ordered and hasn't been handed over; no longer what has been bought at a counter since. */
export function openOrders({ orders, phases, remaining }: PrescriptionActivityRow): SentOrderRow[] {
  const bought = new Set(phases?.flatMap(({ items }) => items ?? []).map(({ name }) => name));
  for (const name of remaining ?? []) bought.delete(name);
  const isBought = ({ items }: SentOrderRow) =>
    items != null && items.length > 0 && items.every((name) => bought.has(name));
  return (orders ?? []).filter((order) => order.status !== 'COMPLETED' && !isBought(order));
}

/** The pharmacy is still to answer it, or to hand it over. */
export const isAwaited = ({ status }: SentOrderRow): boolean => nextOrderStatuses[status] !== undefined;
