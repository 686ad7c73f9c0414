import { usePickLocalized } from '../../../core/text/language';
import styles from './phone_measure.module.css';

/** How long a measurement still takes. */
export function TimeLeft({ seconds, elapsed }: { seconds: number; elapsed: number }) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <p className={styles.large} role="timer">
        {Math.ceil(seconds - elapsed)} s
      </p>
      <progress
        className={styles.progress}
        aria-label={pickLocalized('Temps écoulé', 'Time elapsed')}
        max={seconds}
        value={elapsed}
      />
    </>
  );
}
