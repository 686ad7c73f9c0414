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
}

const stepLabels: Record<AskedOrderStatus, Wording> = {
  REJECTED: ['Refuser', 'Decline'],
  ACCEPTED: ['Accepter', 'Accept'],
  READY: ['Prête', 'Ready'],
  OUT_FOR_DELIVERY: ['Partie en livraison', 'Out for delivery'],
  COMPLETED: ['Remise au patient', 'Handed to the patient'],
};

export const isDelivery = ({ delivery_mode }: Pick<PharmacyOrderRow, 'delivery_mode'>): boolean =>
  delivery_mode === 'DELIVERY';

/** What the pharmacy can do with an order now. */
export const nextSteps = (order: Pick<PharmacyOrderRow, 'status' | 'delivery_mode'>): OrderStep[] =>
  (nextOrderStatuses[order.status] ?? [])
    .filter((asks) => asks !== 'OUT_FOR_DELIVERY' || isDelivery(order))
    .map((asks) => ({ asks, label: stepLabels[asks] }));

type Course = Parameters<typeof nextSteps>[0];

/** Somebody waits for the pharmacy's answer. */
export const isNew = ({ status }: Course): boolean => status === 'SUBMITTED';

export const isFinished = (order: Course): boolean => nextSteps(order).length === 0;
