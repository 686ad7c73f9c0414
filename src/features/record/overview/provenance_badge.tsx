import IcRoundPerson from '~icons/ic/round-person';
import IcRoundVerified from '~icons/ic/round-verified';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import styles from './provenance_badge.module.css';

const professionalSources = ['CLINICIAN', 'IMPORTED_DOCUMENT'];

/** Whether a professional stands behind an entry, or only the patient's own word. */
export function ProvenanceBadge({ source }: { source: string | null }) {
  const pickLocalized = usePickLocalized();
  const isConfirmed = professionalSources.includes(source ?? '');
  return (
    <span className={styles.badge} style={toneStyle(isConfirmed ? 'teal' : 'orange')}>
      {isConfirmed ? <IcRoundVerified /> : <IcRoundPerson />}
      {isConfirmed
        ? pickLocalized('Confirmé par un soignant', 'Confirmed by a clinician')
        : pickLocalized('Déclaré par le patient', 'Reported by the patient')}
    </span>
  );
}

/** Allergies and vaccinations say by themselves whether they have been confirmed. */
export const provenanceOf = (verification: string | null, source: string): string =>
  verification === 'CONFIRMED' ? 'CLINICIAN' : source;
