import IcRoundEventAvailable from '~icons/ic/round-event-available';
import type { OncologySpecialistRow } from '../../../../contract/oncology/network';
import { usePickLocalized } from '../../../core/text/language';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { useOncologyPages } from '../oncology_pages';
import styles from './oncology_cards.module.css';

/** A verified doctor, and the way to an appointment with her. */
export function OncologySpecialistCard({ specialist }: { specialist: OncologySpecialistRow }) {
  const pickLocalized = usePickLocalized();
  const pages = useOncologyPages();
  const { name, specialty, onco, areas, organization, zone_label, experience } = specialist;
  const isFull = specialist.accepting_patients === false;
  const years = experience?.years;
  const facts = [
    Array.isArray(areas) && areas.join(', '),
    organization?.name,
    zone_label,
    years != null && pickLocalized(`${years} ans d'expérience`, `${years} years of experience`),
  ].filter(Boolean);
  return (
    <ItemCard title={name} subtitle={specialty?.name}>
      {Array.isArray(onco) && onco.length > 0 && (
        <div className={styles.chips}>
          {onco.map((each) => (
            <StatusChip key={each} label={each} tone="blue" />
          ))}
        </div>
      )}
      {facts.map((fact) => (
        <p key={String(fact)} className={styles.aside}>
          {fact}
        </p>
      ))}
      <div className={styles.actions}>
        <TonalButton
          icon={<IcRoundEventAvailable />}
          label={
            isFull ? pickLocalized('Complet', 'Not accepting') : pickLocalized('Prendre rendez-vous', 'Book')
          }
          disabled={isFull}
          onPress={() => void pages.book(specialist)}
        />
      </div>
    </ItemCard>
  );
}
