import type { ReactNode } from 'react';
import styles from './call_action_button.module.css';

interface CallActionButtonProps {
  answer: 'accept' | 'decline';
  icon: ReactNode;
  label: string;
  onPress: () => void;
}

/** One of the two answers to an incoming call. */
export const CallActionButton = ({ answer, icon, label, onPress }: CallActionButtonProps) => (
  <button type="button" className={styles.button} data-answer={answer} onClick={onPress}>
    <span className={styles.circle} aria-hidden="true">
      {icon}
    </span>
    {label}
  </button>
);
