import type { ReactNode } from 'react';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundFavorite from '~icons/ic/round-favorite';
import IcRoundFolderShared from '~icons/ic/round-folder-shared';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import styles from './my_health_card.module.css';

interface Shortcut {
  icon: ReactNode;
  french: string;
  english: string;
  location: string;
}

const shortcuts: Shortcut[] = [
  {
    icon: <IcRoundFolderShared />,
    french: 'Mon dossier médical',
    english: 'My medical record',
    location: '/records',
  },
  { icon: <IcRoundMonitorHeart />, french: 'Mesures', english: 'Readings', location: '/measurements' },
  { icon: <IcRoundBiotech />, french: 'Résultats', english: 'Results', location: '/results' },
  {
    icon: <IcRoundMedication />,
    french: 'Suivi de cure',
    english: 'Treatment follow-up',
    location: '/medications',
  },
];

/** The way into the patient's record and what belongs to it. */
export function MyHealthCard() {
  const pickLocalized = usePickLocalized();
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
        {shortcuts.map(({ icon, french, english, location }) => (
          <button key={location} type="button" className={styles.shortcut} onClick={() => push(location)}>
            <span aria-hidden="true">{icon}</span>
            {pickLocalized(french, english)}
          </button>
        ))}
      </div>
    </section>
  );
}
