import { useQuery } from '@tanstack/react-query';
import IcRoundDeliveryDining from '~icons/ic/round-delivery-dining';
import IcRoundStorefront from '~icons/ic/round-storefront';
import type { PrescriptionActivityRow, SentOrderRow } from '../../../../contract/pharmacy/my_prescriptions';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { Expandable } from '../../../core/ui/lists/expandable';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { prescriptionActivityProvider, sentOrderStatuses } from './purchases';

interface PurchaseHistoryPanelProps {
  prescriptionId: string;
  /** Something of it may be on order: how that stands is told without a tap. */
  tellsOrder: boolean;
}

/** What was bought of a prescription, step by step, and what was ordered and hasn't been handed over. */
export function PurchaseHistoryPanel({ prescriptionId, tellsOrder }: PurchaseHistoryPanelProps) {
  const pickLocalized = usePickLocalized();
  const { data } = useQuery({ ...prescriptionActivityProvider(prescriptionId), enabled: tellsOrder });
  const latest = tellsOrder ? data?.orders?.find(isUnfinished) : undefined;
  return (
    <Expandable
      title={pickLocalized('Historique des achats', 'Purchase history')}
      subtitle={latest && [orderTitle(pickLocalized, latest), latest.note].filter(Boolean).join(' : ')}
      holdsRows
      isRead
    >
      <Purchases prescriptionId={prescriptionId} />
    </Expandable>
  );
}

const isUnfinished = ({ status }: SentOrderRow): boolean => status !== 'COMPLETED';

const orderTitle = (pickLocalized: PickLocalized, { pharmacy, status }: SentOrderRow): string =>
  `${pickLocalized('Commande', 'Order')} ${pharmacy} — ${sentOrderStatuses.label(pickLocalized, status)}`;

function Purchases({ prescriptionId }: { prescriptionId: string }) {
  const activity = useQuery(prescriptionActivityProvider(prescriptionId));
  return <AsyncContent of={activity}>{(loaded) => <Activity activity={loaded} />}</AsyncContent>;
}

function Activity({ activity }: { activity: PrescriptionActivityRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const phases = activity.phases ?? [];
  const orders = activity.orders ?? [];
  const remaining = activity.remaining ?? [];
  return (
    <>
      {phases.length === 0 && orders.length === 0 && (
        <p>{pickLocalized("Aucun achat pour l'instant.", 'No purchase yet.')}</p>
      )}
      {phases.map(({ date, pharmacy, items }, index) => (
        <ListRow
          key={index}
          leading={<b>{index + 1}</b>}
          tone="blue"
          title={`${format.date(date)} — ${pharmacy}`}
          subtitle={(items ?? [])
            .map(({ name, quantity }) => `${name} × ${format.quantity(quantity)}`)
            .join(', ')}
        />
      ))}
      {orders.filter(isUnfinished).map((order, index) => (
        <ListRow
          key={index}
          leading={order.mode === 'DELIVERY' ? <IcRoundDeliveryDining /> : <IcRoundStorefront />}
          tone="teal"
          title={orderTitle(pickLocalized, order)}
          subtitle={
            <>
              {(order.items ?? []).join(', ')}
              {order.note && <br />}
              {order.note}
            </>
          }
        />
      ))}
      {remaining.length > 0 && (
        <p>
          {pickLocalized('Reste à acheter : ', 'Still to buy: ')}
          {remaining.join(', ')}
        </p>
      )}
    </>
  );
}
