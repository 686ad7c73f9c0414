import type { ReactNode } from 'react';
import styles from './labelled_fact.module.css';

interface LabelledFactProps {
  label: string;
  value: ReactNode;
  /** For what mustn't be overlooked, such as an allergy. */
  alert?: boolean;
}

export const LabelledFact = ({ label, value, alert }: LabelledFactProps) => (
  <p className={styles.fact}>
    <span className={styles.label}>{label}</span>
    <strong className={alert ? styles.alert : styles.value}>{value}</strong>
  </p>
);
