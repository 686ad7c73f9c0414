import type { ReactNode } from 'react';
import { usePickLocalized } from '../../text/language';
import styles from './label_value_line.module.css';

export function LabelValueLine({ label, value }: { label: string; value: ReactNode }) {
  const pickLocalized = usePickLocalized();
  return (
    <p className={styles.line}>
      <strong>{label + pickLocalized('\u00a0: ', ': ')}</strong>
      {value}
    </p>
  );
}
