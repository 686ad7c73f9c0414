import IcOutlineDeliveryDining from '~icons/ic/outline-delivery-dining';
import IcOutlineStorefront from '~icons/ic/outline-storefront';
import type { PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { Card } from '../../../core/ui/lists/card';
import { isDelivery, nextSteps, pharmacyOrderStatuses } from './order_steps';
import styles from './pharmacy_order_card.module.css';
import { useOrderUpdate } from './pharmacy_orders';

const buttons = { outlined: OutlinedButton, tonal: TonalButton, primary: PrimaryButton };

interface PharmacyOrderCardProps {
  order: PharmacyOrderRow;
  organisationId: string;
}

export function PharmacyOrderCard({ order, organisationId }: PharmacyOrderCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const { mutate, isPending, variables } = useOrderUpdate(order, organisationId);
  const steps = nextSteps(order);
  const elsewhere = order.bought_elsewhere ?? [];
  const formatOrderAmount = (minor: number | null) =>
    minor === null ? '—' : format.minorAmount(minor, order.currency ?? 'CDF');
  return (
    <article aria-label={order.patient_name ?? ''}>
      <Card>
        <div className={styles.head}>
          <span className={styles.icon} aria-hidden="true">
            {isDelivery(order) ? <IcOutlineDeliveryDining /> : <IcOutlineStorefront />}
          </span>
          <h2 className={styles.name}>{order.patient_name}</h2>
          <StatusChip
            label={pharmacyOrderStatuses.label(pickLocalized, order.status)}
            tone={pharmacyOrderStatuses.tone(order.status)}
          />
        </div>
        <p className={styles.small}>{format.date(order.created_at)}</p>
        {isDelivery(order) && (
          <p>
            {`${pickLocalized('Livrer à', 'Deliver to')} : `}
            {[order.delivery_address, order.delivery_zone, order.contact_phone].filter(Boolean).join(' — ')}
          </p>
        )}
        <ul className={styles.items}>
          {(order.items ?? []).map((item) => (
            <li key={`${item.name} ${item.strength}`}>
              {`${[item.name, item.strength].filter(Boolean).join(' ')} — ${format.quantity(item.quantity)}`}
              {item.unit_price_minor !== null && ` × ${formatOrderAmount(item.unit_price_minor)}`}
            </li>
          ))}
        </ul>
        {elsewhere.length > 0 && (
          <p className={styles.small}>
            {`${pickLocalized('Déjà acheté ailleurs', 'Already bought elsewhere')} : ${elsewhere.join(', ')}`}
          </p>
        )}
        <p className={styles.total}>{`Total : ${formatOrderAmount(order.total_minor)}`}</p>
        {steps.length > 0 && (
          <div key={order.status} className={styles.steps}>
            {steps.map(({ asks, label, look }) => {
              const StepButton = buttons[look];
              const isAsked = isPending && variables === asks;
              return (
                <StepButton
                  key={asks}
                  label={text(label)}
                  busy={isAsked}
                  disabled={isPending && !isAsked}
                  onPress={() => mutate(asks)}
                />
              );
            })}
          </div>
        )}
      </Card>
    </article>
  );
}
