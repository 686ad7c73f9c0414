import IcRoundCheck from '~icons/ic/round-check';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundLocalPharmacy from '~icons/ic/round-local-pharmacy';
import type { OfferedItemRow, PharmacyOfferRow } from '../../../../contract/pharmacy/my_prescriptions';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import styles from './offer_card.module.css';
import { useOfferAmount } from './use_offer_amount';

interface OfferCardProps {
  offer: PharmacyOfferRow;
  /** Without it nothing can be ordered now. */
  onOrder?: () => void;
}

/** What one pharmacy has of a prescription. */
export function OfferCard({ offer, onOrder }: OfferCardProps) {
  const pickLocalized = usePickLocalized();
  const amount = useOfferAmount(offer);
  const { available_count: available, items_count: wanted } = offer;
  return (
    <Card>
      <ListRow
        leading={<IcRoundLocalPharmacy />}
        tone="teal"
        title={offer.name}
        subtitle={[offer.zone_label, offer.address].filter(Boolean).join(' — ')}
        trailing={
          <StatusChip label={`${available}/${wanted}`} tone={available === wanted ? 'green' : 'orange'} />
        }
      />
      <ul className={styles.items}>
        {offer.items.map((item) => (
          <Item key={item.item_id} item={item} price={amount(item.line_total_minor)} />
        ))}
      </ul>
      <div className={styles.end}>
        <strong>
          {'Total\u00a0: '}
          {amount(offer.total_minor)}
        </strong>
        <PrimaryButton label={pickLocalized('Commander', 'Order')} onPress={onOrder} />
      </div>
    </Card>
  );
}

function Item({ item, price }: { item: OfferedItemRow; price: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  if (item.available !== true) {
    return (
      <li className={styles.missing}>
        <IcRoundClose aria-hidden="true" />
        <span>
          {item.name} — {pickLocalized('indisponible', 'unavailable')}
        </span>
      </li>
    );
  }
  return (
    <li>
      <IcRoundCheck aria-hidden="true" />
      <span>
        {item.product_name ?? item.name} × {format.quantity(item.quantity)}
      </span>
      <span className={styles.price}>{price}</span>
    </li>
  );
}
