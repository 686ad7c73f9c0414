import type { AskedOrderStatus, PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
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

const decline: OrderStep = { asks: 'REJECTED', label: ['Refuser', 'Decline'] };
const accept: OrderStep = { asks: 'ACCEPTED', label: ['Accepter', 'Accept'] };
const ready: OrderStep = { asks: 'READY', label: ['Prête', 'Ready'] };
const sendOut: OrderStep = {
  asks: 'OUT_FOR_DELIVERY',
  label: ['Partie en livraison', 'Out for delivery'],
};
const handOver: OrderStep = {
  asks: 'COMPLETED',
  label: ['Remise au patient', 'Handed to the patient'],
};

export const isDelivery = ({ delivery_mode }: Pick<PharmacyOrderRow, 'delivery_mode'>): boolean =>
  delivery_mode === 'DELIVERY';

/** What the pharmacy can do with an order now. */
export function nextSteps(order: Pick<PharmacyOrderRow, 'status' | 'delivery_mode'>): OrderStep[] {
  const onTheWay = isDelivery(order) ? [sendOut] : [];
  switch (order.status) {
    case 'SUBMITTED':
      return [decline, accept];
    case 'ACCEPTED':
      return [ready, ...onTheWay, handOver];
    case 'READY':
      return [...onTheWay, handOver];
    case 'OUT_FOR_DELIVERY':
      return [handOver];
    default:
      return [];
  }
}

type Course = Parameters<typeof nextSteps>[0];

/** Somebody waits for the pharmacy's answer. */
export const isNew = ({ status }: Course): boolean => status === 'SUBMITTED';

export const isFinished = (order: Course): boolean => nextSteps(order).length === 0;
