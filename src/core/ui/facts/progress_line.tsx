import type { ReactNode } from 'react';
import styles from './progress_line.module.css';

interface ProgressLineProps {
  /** Says in words what the bar shows. */
  label: ReactNode;
  /** Without it the bar only says that something goes on. */
  value?: number;
  max?: number;
}

/** How far something has got. */
export const ProgressLine = ({ label, value, max }: ProgressLineProps) => (
  <label className={styles.progress}>
    <span>{label}</span>
    <progress max={max} value={value} />
  </label>
);
