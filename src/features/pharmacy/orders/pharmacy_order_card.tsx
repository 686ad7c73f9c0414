import IcOutlineDeliveryDining from '~icons/ic/outline-delivery-dining';
import IcOutlineStorefront from '~icons/ic/outline-storefront';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording } from '../../../core/text/wording';
import { CallButton } from '../../../core/ui/buttons/call_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { isDelivery, isNew, nextSteps, pharmacyOrderStatuses } from './order_steps';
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
  /** Only an answer that somebody waits for is filled. */
  const [NextButton, next] = isNew(order) ? [PrimaryButton, 'ACCEPTED'] : [TonalButton, steps[0]?.asks];
  // Few streets have numbers: whoever brings it asks for the way.
  const isCalled = isDelivery(order) && steps.length > 0;
  const elsewhere = order.bought_elsewhere ?? [];
  const formatOrderAmount = (minor: number | null) =>
    minor === null ? '—' : format.minorAmount(minor, order.currency ?? 'CDF');
  return (
    <ItemCard
      leading={isDelivery(order) ? <IcOutlineDeliveryDining /> : <IcOutlineStorefront />}
      tone="teal"
      title={order.patient_name ?? ''}
      subtitle={
        <>
          <StatusChip
            label={pharmacyOrderStatuses.label(pickLocalized, order.status)}
            tone={pharmacyOrderStatuses.tone(order.status)}
          />{' '}
          {format.moment(order.created_at)}
        </>
      }
    >
      <ul className={styles.items}>
        {(order.items ?? []).map((item) => (
          <li key={`${item.name} ${item.strength}`}>
            <strong>
              {`${[item.name, item.strength].filter(Boolean).join(' ')} — ${format.quantity(item.quantity)}`}
            </strong>
            {item.unit_price_minor !== null && ` × ${formatOrderAmount(item.unit_price_minor)}`}
          </li>
        ))}
      </ul>
      {isDelivery(order) && (
        <p>
          {labelled(
            pickLocalized,
            ['Livrer à', 'Deliver to'],
            [order.delivery_address, order.delivery_zone, !isCalled && order.contact_phone]
              .filter(Boolean)
              .join(' — '),
          )}
        </p>
      )}
      {isCalled && order.contact_phone && <CallButton number={order.contact_phone} />}
      {elsewhere.length > 0 && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
          {labelled(
            pickLocalized,
            ['Déjà acheté ailleurs', 'Already bought elsewhere'],
            `${elsewhere.join(', ')}. `,
          )}
          {steps.length > 0 && (
            <b>
              {pickLocalized(
                'Le total le compte encore : ne faites payer que ce que vous remettez.',
                'The total still counts it: charge only for what you hand over.',
              )}
            </b>
          )}
        </InfoNote>
      )}
      <p className={styles.total}>{labelled(pickLocalized, 'Total', formatOrderAmount(order.total_minor))}</p>
      {steps.length > 0 && (
        // The same patient may have ordered several times.
        <WhatAbout value={[order.patient_name, format.moment(order.created_at)].filter(Boolean).join(', ')}>
          <div key={`${order.status} ${place}`} className={styles.steps}>
            {steps.map(({ asks, label }) => {
              const StepButton = asks === next ? NextButton : OutlinedButton;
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
        </WhatAbout>
      )}
    </ItemCard>
  );
}
