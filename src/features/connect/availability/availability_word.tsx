import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import styles from './availability_word.module.css';

/** Whether somebody can be called now; nothing when nobody knows. */
export function AvailabilityWord({ isAvailable }: { isAvailable: boolean | undefined }) {
  const pickLocalized = usePickLocalized();
  if (isAvailable === undefined) return null;
  const tone: Tone = isAvailable ? 'green' : 'red';
  return (
    <span className={styles.word} style={toneStyle(tone)}>
      {isAvailable ? pickLocalized('Disponible', 'Available') : pickLocalized('Indisponible', 'Unavailable')}
    </span>
  );
}
