import { usePickLocalized } from '../../../core/text/language';
import styles from './readings_note.module.css';

/** Stands below whatever shows or takes readings. */
export function ReadingsNote() {
  const pickLocalized = usePickLocalized();
  return (
    <p className={styles.note}>
      {pickLocalized(
        "Ces mesures ne remplacent pas un avis médical. L'origine de chaque mesure est indiquée.",
        'These readings do not replace medical advice. The origin of each reading is shown.',
      )}
    </p>
  );
}
