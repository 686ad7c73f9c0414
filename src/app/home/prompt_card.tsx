import type { ReactNode } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { type Tone, toneStyle } from '../../core/text/tone';
import styles from './prompt_card.module.css';

interface PromptCardProps {
  icon: ReactNode;
  tone: Tone;
  title: string;
  subtitle: string;
  onPress: () => void;
  /** For what can't wait: the whole card takes the colour. */
  urgent?: boolean;
}

/** Asks for something that the person still has to do. */
export const PromptCard = ({ icon, tone, title, subtitle, onPress, urgent }: PromptCardProps) => (
  <button
    type="button"
    className={urgent ? styles.urgent : styles.card}
    style={toneStyle(tone)}
    onClick={onPress}
  >
    <span className={styles.icon} aria-hidden="true">
      {icon}
    </span>
    <span className={styles.texts}>
      <strong className={styles.title}>{title}</strong>
      <span>{subtitle}</span>
    </span>
    <IcRoundChevronRight aria-hidden="true" />
  </button>
);
