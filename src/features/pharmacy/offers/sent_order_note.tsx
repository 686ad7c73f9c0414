import { useQuery } from '@tanstack/react-query';
import IcRoundDeliveryDining from '~icons/ic/round-delivery-dining';
import IcRoundStorefront from '~icons/ic/round-storefront';
import type { SentOrderRow } from '../../../../contract/pharmacy/my_prescriptions';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { isAwaited, openOrders, prescriptionActivityProvider, sentOrderStatuses } from './purchases';

export const orderIcon = ({ mode }: SentOrderRow) =>
  mode === 'DELIVERY' ? <IcRoundDeliveryDining /> : <IcRoundStorefront />;

export const orderTitle = (pickLocalized: PickLocalized, { pharmacy, status }: SentOrderRow): string =>
  `${pickLocalized('Commande', 'Order')} ${pharmacy} — ${sentOrderStatuses.label(pickLocalized, status)}`;

/** How her orders stand: whoever was told that a pharmacy has answered finds it here without a search. */
export function SentOrderNote({ prescriptionId }: { prescriptionId: string }) {
  const { data } = useQuery(prescriptionActivityProvider(prescriptionId));
  const pickLocalized = usePickLocalized();
  const told = data && openOrders(data).filter((order, index) => index === 0 || isAwaited(order));
  return told?.map((order, index) => (
    <InfoNote key={index} icon={orderIcon(order)} tone={order.status === 'REJECTED' ? 'orange' : 'teal'}>
      <strong>{orderTitle(pickLocalized, order)}</strong>
      {order.note && <br />}
      {order.note}
    </InfoNote>
  ));
}
