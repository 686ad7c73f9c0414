import type { ReactNode } from 'react';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundFavorite from '~icons/ic/round-favorite';
import IcRoundFolderShared from '~icons/ic/round-folder-shared';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import { push } from '../../core/navigation/page_stack';
import type { PageLocation } from '../../core/navigation/paths';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import styles from './my_health_card.module.css';

interface Shortcut {
  icon: ReactNode;
  label: Wording;
  location: PageLocation;
}

const shortcuts: Shortcut[] = [
  {
    icon: <IcRoundFolderShared />,
    label: ['Mon dossier médical', 'My medical record'],
    location: '/records',
  },
  { icon: <IcRoundMonitorHeart />, label: ['Mesures', 'Readings'], location: '/measurements' },
  { icon: <IcRoundBiotech />, label: ['Résultats', 'Results'], location: '/results' },
  {
    icon: <IcRoundMedication />,
    label: ['Suivi de cure', 'Treatment follow-up'],
    location: '/medications',
  },
];

/** The way into the patient's record and what belongs to it. */
export function MyHealthCard() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  return (
    <section className={styles.card}>
      <button type="button" className={styles.header} onClick={() => push('/records')}>
        <span className={styles.heart} aria-hidden="true">
          <IcRoundFavorite />
        </span>
        <span className={styles.texts}>
          <span className={styles.title}>{pickLocalized('Ma santé', 'My health')}</span>
          <span>
            {pickLocalized(
              'Tout votre suivi médical en un seul endroit',
              'All your medical follow-up in one place',
            )}
          </span>
        </span>
        <IcRoundChevronRight aria-hidden="true" />
      </button>
      <div className={styles.shortcuts}>
        {shortcuts.map(({ icon, label, location }) => (
          <button
            key={location}
            type="button"
            className={styles.shortcut}
            aria-label={`${text(label)}, ${pickLocalized('Ma santé', 'My health')}`}
            onClick={() => push(location)}
          >
            <span aria-hidden="true">{icon}</span>
            {text(label)}
          </button>
        ))}
      </div>
    </section>
  );
}
