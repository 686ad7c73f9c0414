import {
  type AskedOrderStatus,
  nextOrderStatuses,
  type PharmacyOrderRow,
} from '../../../../contract/pharmacy/orders';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

/** As a pharmacy reads them; patients have words of their own. */
export const pharmacyOrderStatuses = vocabulary(
  {
    SUBMITTED: ['Nouvelle', 'New', 'blue'],
    ACCEPTED: ['Acceptée', 'Accepted', 'teal'],
    READY: ['Prête', 'Ready', 'green'],
    OUT_FOR_DELIVERY: ['En livraison', 'Out for delivery', 'purple'],
    COMPLETED: ['Remise', 'Handed over', 'grey'],
    REJECTED: ['Refusée', 'Declined', 'red'],
  },
  ['Annulée', 'Cancelled', 'grey'],
);

export interface OrderStep {
  asks: AskedOrderStatus;
  label: Wording;
  look: 'outlined' | 'primary' | 'tonal';
}

const steps: Record<AskedOrderStatus, Omit<OrderStep, 'asks'>> = {
  REJECTED: { label: ['Refuser', 'Decline'], look: 'outlined' },
  ACCEPTED: { label: ['Accepter', 'Accept'], look: 'primary' },
  READY: { label: ['Prête', 'Ready'], look: 'tonal' },
  OUT_FOR_DELIVERY: { label: ['Partie en livraison', 'Out for delivery'], look: 'tonal' },
  COMPLETED: { label: ['Remise au patient', 'Handed to the patient'], look: 'primary' },
};

export const isDelivery = ({ delivery_mode }: Pick<PharmacyOrderRow, 'delivery_mode'>): boolean =>
  delivery_mode === 'DELIVERY';

/** What the pharmacy can do with an order now. */
export const nextSteps = (order: Pick<PharmacyOrderRow, 'status' | 'delivery_mode'>): OrderStep[] =>
  (nextOrderStatuses[order.status] ?? [])
    .filter((asks) => asks !== 'OUT_FOR_DELIVERY' || isDelivery(order))
    .map((asks) => ({ asks, ...steps[asks] }));
