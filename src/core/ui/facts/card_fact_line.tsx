import styles from './card_fact_line.module.css';

/** A fact on the medical card, which is dark in both themes. */
export const CardFactLine = ({ label, value }: { label: string; value: string }) => (
  <p className={styles.line}>
    <span className={styles.label}>{`${label}\u00a0: `}</span>
    <strong>{value}</strong>
  </p>
);
