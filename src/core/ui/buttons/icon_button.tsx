import type { ReactNode } from 'react';
import styles from './icon_button.module.css';
import { useSpokenLabel } from './what_about';

interface IconButtonProps {
  /** Read out, and shown as the tooltip. */
  label: string;
  icon: ReactNode;
  onPress: () => void;
  disabled?: boolean;
  /** For emergencies. */
  danger?: boolean;
  /** For a button that stays on until it is pressed again, such as a mute button. */
  pressed?: boolean;
}

export function IconButton({ label, icon, onPress, disabled, danger, pressed }: IconButtonProps) {
  const spokenLabel = useSpokenLabel(label) ?? label;
  return (
    <button
      type="button"
      className={danger ? styles.danger : styles.button}
      aria-label={spokenLabel}
      title={label}
      disabled={disabled}
      aria-pressed={pressed}
      onClick={onPress}
    >
      {icon}
    </button>
  );
}
