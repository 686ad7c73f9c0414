import type { ReactNode } from 'react';
import styles from './round_call_button.module.css';

interface RoundCallButtonProps {
  answer: 'accept' | 'decline';
  icon: ReactNode;
  label: string;
  onPress: () => void;
}

/** One of the two answers to an incoming call. */
export const RoundCallButton = ({ answer, icon, label, onPress }: RoundCallButtonProps) => (
  <button type="button" className={styles.button} data-answer={answer} onClick={onPress}>
    <span className={styles.circle} aria-hidden="true">
      {icon}
    </span>
    {label}
  </button>
);
