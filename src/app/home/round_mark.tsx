import type { ReactNode } from 'react';
import { type Tone, toneStyle } from '../../core/text/tone';
import styles from './round_mark.module.css';

/** The small icon in front of something that happened or will happen. */
export const RoundMark = ({ icon, tone }: { icon: ReactNode; tone: Tone }) => (
  <span className={styles.mark} style={toneStyle(tone)} aria-hidden="true">
    {icon}
  </span>
);
