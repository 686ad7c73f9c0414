import type { ReactNode } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import styles from './info_note.module.css';

interface InfoNoteProps {
  icon: ReactNode;
  tone: Tone;
  children: ReactNode;
}

/** A reassurance or a hint. */
export const InfoNote = ({ icon, tone, children }: InfoNoteProps) => (
  <div className={styles.note} style={toneStyle(tone)}>
    <span className={styles.icon} aria-hidden="true">
      {icon}
    </span>
    <div className={styles.text}>{children}</div>
  </div>
);
