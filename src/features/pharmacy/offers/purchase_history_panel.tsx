import { useQuery } from '@tanstack/react-query';
import IcRoundTimeline from '~icons/ic/round-timeline';
import type { PrescriptionActivityRow } from '../../../../contract/pharmacy/my_prescriptions';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { Expandable } from '../../../core/ui/lists/expandable';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import styles from './purchase_history_panel.module.css';
import { prescriptionActivityProvider } from './purchases';
import { orderIcon, orderTitle } from './sent_order_note';

/** What was bought of a prescription, step by step, and what was ordered and hasn't been handed over. */
export function PurchaseHistoryPanel({ prescriptionId }: { prescriptionId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <Expandable
      title={
        <span className={styles.title}>
          <IcRoundTimeline aria-hidden="true" />
          {pickLocalized('Historique des achats', 'Purchase history')}
        </span>
      }
      holdsRows
      isRead
    >
      <Purchases prescriptionId={prescriptionId} />
    </Expandable>
  );
}

function Purchases({ prescriptionId }: { prescriptionId: string }) {
  const activity = useQuery(prescriptionActivityProvider(prescriptionId));
  return <AsyncContent of={activity}>{(loaded) => <Activity activity={loaded} />}</AsyncContent>;
}

function Activity({ activity }: { activity: PrescriptionActivityRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const phases = activity.phases ?? [];
  const orders = (activity.orders ?? []).filter(({ status }) => status !== 'COMPLETED');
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
      {orders.map((order, index) => (
        <ListRow
          key={index}
          leading={orderIcon(order)}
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
        <p className={styles.missing}>
          {labelled(pickLocalized, ['Reste à acheter', 'Still to buy'], remaining.join(', '))}
        </p>
      )}
    </>
  );
}
