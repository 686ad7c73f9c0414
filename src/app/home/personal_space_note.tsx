import type { ReactNode } from 'react';
import IcRoundFavorite from '~icons/ic/round-favorite';
import { usePickLocalized } from '../../core/text/language';
import { toneStyle } from '../../core/text/tone';
import styles from './personal_space_note.module.css';

/** Tells a professional that this is no work, and leads back to it. */
export function PersonalSpaceNote({ action }: { action: ReactNode }) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.note} style={toneStyle('teal')}>
      <IcRoundFavorite aria-hidden="true" />
      <strong className={styles.text}>
        {pickLocalized(
          'Vous êtes dans votre espace santé personnel (patient).',
          'You are in your personal health space (patient).',
        )}
      </strong>
      {action}
    </div>
  );
}
