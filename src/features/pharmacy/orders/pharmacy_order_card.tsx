import IcOutlineDeliveryDining from '~icons/ic/outline-delivery-dining';
import IcOutlineStorefront from '~icons/ic/outline-storefront';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording } from '../../../core/text/wording';
import { Button } from '../../../core/ui/buttons/button';
import { CallButton } from '../../../core/ui/buttons/call_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { isDelivery, nextSteps, pharmacyOrderStatuses } from './order_steps';
import styles from './pharmacy_order_card.module.css';
import { useOrderUpdate } from './use_order_update';

interface PharmacyOrderCardProps {
  order: PharmacyOrderRow;
  organisationId: string;
  /** Where it stands in its list. Another order may come to lie under the finger. */
  place: number;
}

export function PharmacyOrderCard({ order, organisationId, place }: PharmacyOrderCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const { mutate, isPending, variables } = useOrderUpdate(order, organisationId);
  const steps = nextSteps(order);
  const elsewhere = order.bought_elsewhere ?? [];
  const formatOrderAmount = (minor: number | null) =>
    minor == null ? '—' : format.minorAmount(minor, order.currency ?? 'CDF');
  return (
    <ItemCard
      leading={isDelivery(order) ? <IcOutlineDeliveryDining /> : <IcOutlineStorefront />}
      tone="teal"
      title={order.patient_name ?? ''}
      subtitle={
        <StatusChip
          label={pharmacyOrderStatuses.label(pickLocalized, order.status)}
          tone={pharmacyOrderStatuses.tone(order.status)}
        />
      }
    >
      <p className={styles.small}>{format.date(order.created_at)}</p>
      {isDelivery(order) && (
        <p>
          {`${pickLocalized('Livrer à', 'Deliver to')}\u00a0: `}
          {[order.delivery_address, order.delivery_zone, order.contact_phone].filter(Boolean).join(' — ')}
        </p>
      )}
      <ul className={styles.items}>
        {(order.items ?? []).map((item) => (
          <li key={`${item.name} ${item.strength}`}>
            {`${[item.name, item.strength].filter(Boolean).join(' ')} — ${format.quantity(item.quantity)}`}
            {item.unit_price_minor != null && ` × ${formatOrderAmount(item.unit_price_minor)}`}
          </li>
        ))}
      </ul>
      {elsewhere.length > 0 && (
        <p className={styles.small}>
          {labelled(
            pickLocalized,
            ['Déjà acheté ailleurs', 'Already bought elsewhere'],
            elsewhere.join(', '),
          )}
        </p>
      )}
      {elsewhere.length > 0 && steps.length > 0 && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
          {pickLocalized(
            'Le total le compte encore : ne faites payer que ce que vous remettez.',
            'The total still counts it: charge only for what you hand over.',
          )}
        </InfoNote>
      )}
      <p className={styles.total}>{labelled(pickLocalized, 'Total', formatOrderAmount(order.total_minor))}</p>
      {steps.length > 0 && (
        // The same patient may have ordered several times.
        <WhatAbout value={[order.patient_name, format.moment(order.created_at)].filter(Boolean).join(', ')}>
          <div key={`${order.status} ${place}`} className={styles.steps}>
            {steps.map(({ asks, label, look }) => {
              const isAsked = isPending && variables === asks;
              return (
                <Button
                  key={asks}
                  look={look}
                  label={text(label)}
                  busy={isAsked}
                  disabled={isPending && !isAsked}
                  onPress={() => mutate(asks)}
                />
              );
            })}
          </div>
        </WhatAbout>
      )}
      {/* Few streets have numbers: whoever brings it asks for the way. */}
      {isDelivery(order) && steps.length > 0 && order.contact_phone && (
        <CallButton number={order.contact_phone} />
      )}
    </ItemCard>
  );
}
