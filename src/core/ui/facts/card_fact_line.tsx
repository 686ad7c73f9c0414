import { usePickLocalized } from '../../text/language';
import styles from './card_fact_line.module.css';

/** A fact on the medical card, which is dark in both themes. */
export function CardFactLine({ label, value }: { label: string; value: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <p className={styles.line}>
      <span className={styles.label}>{label + pickLocalized('\u00a0: ', ': ')}</span>
      <strong>{value}</strong>
    </p>
  );
}
