import IcRoundCall from '~icons/ic/round-call';
import type { OncologyFacility } from '../../../../contract/oncology/network';
import { usePickLocalized } from '../../../core/text/language';
import { LinkButton } from '../../../core/ui/buttons/link_button';
import { ItemCard } from '../../../core/ui/lists/item_card';
import styles from './oncology_cards.module.css';

/** A verified place where cancer is treated. */
export function OncologyFacilityCard({ facility }: { facility: OncologyFacility }) {
  const pickLocalized = usePickLocalized();
  const { name, type, address, city, opening_hours, phone } = facility;
  const specialists = facility.specialists ?? 0;
  const place = [address, city].filter(Boolean).join(' · ');
  return (
    <ItemCard title={name} subtitle={type}>
      {place && <p className={styles.aside}>{place}</p>}
      {opening_hours && <p className={styles.aside}>{opening_hours}</p>}
      {specialists > 0 && (
        <p className={styles.aside}>
          {pickLocalized(`${specialists} spécialiste(s) du réseau`, `${specialists} network specialist(s)`)}
        </p>
      )}
      {phone && (
        <div className={styles.actions}>
          <LinkButton icon={<IcRoundCall />} label={pickLocalized('Appeler', 'Call')} href={`tel:${phone}`} />
        </div>
      )}
    </ItemCard>
  );
}
