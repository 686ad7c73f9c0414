import type { ReactNode } from 'react';
import styles from './icon_button.module.css';

interface IconButtonProps {
  /** Read out, and shown as the tooltip. */
  label: string;
  icon: ReactNode;
  onPress: () => void;
  disabled?: boolean;
  /** For a button that stays on until it is pressed again, such as a mute button. */
  pressed?: boolean;
}

export function IconButton({ label, icon, onPress, disabled, pressed }: IconButtonProps) {
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={label}
      title={label}
      disabled={disabled}
      aria-pressed={pressed}
      onClick={onPress}
    >
      {icon}
    </button>
  );
}
