import type { ReactNode } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import styles from './status_chip.module.css';

interface StatusChipProps {
  label: string;
  tone: Tone;
  icon?: ReactNode;
}

/** The state of something, or what it is: "Signé", "Urgent", "Infirmière". */
export const StatusChip = ({ label, tone, icon }: StatusChipProps) => (
  <span className={styles.chip} style={toneStyle(tone)}>
    {icon}
    {label}
  </span>
);
