import type { ReactNode } from 'react';
import styles from './label_value_line.module.css';
import { WholeCodes } from './whole_codes';

export const LabelValueLine = ({ label, value }: { label: string; value: ReactNode }) => (
  <p className={styles.line}>
    <strong>{`${label}\u00a0: `}</strong>
    <WholeCodes>{value}</WholeCodes>
  </p>
);
