import { useQuery } from '@tanstack/react-query';
import IcRoundDeliveryDining from '~icons/ic/round-delivery-dining';
import IcRoundStorefront from '~icons/ic/round-storefront';
import type { SentOrderRow } from '../../../../contract/pharmacy/my_prescriptions';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { openOrders, prescriptionActivityProvider, sentOrderStatuses } from './purchases';

export const orderIcon = ({ mode }: SentOrderRow) =>
  mode === 'DELIVERY' ? <IcRoundDeliveryDining /> : <IcRoundStorefront />;

export const orderTitle = (pickLocalized: PickLocalized, { pharmacy, status }: SentOrderRow): string =>
  `${pickLocalized('Commande', 'Order')} ${pharmacy} — ${sentOrderStatuses.label(pickLocalized, status)}`;

/** How the latest order stands: whoever was told that a pharmacy has answered finds it here without a search. */
export function SentOrderNote({ prescriptionId }: { prescriptionId: string }) {
  const pickLocalized = usePickLocalized();
  const { data } = useQuery(prescriptionActivityProvider(prescriptionId));
  const latest = data && openOrders(data)[0];
  if (!latest) return null;
  return (
    <InfoNote icon={orderIcon(latest)} tone={latest.status === 'REJECTED' ? 'orange' : 'teal'}>
      <strong>{orderTitle(pickLocalized, latest)}</strong>
      {latest.note && <br />}
      {latest.note}
    </InfoNote>
  );
}
