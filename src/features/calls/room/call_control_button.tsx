import type { ReactNode } from 'react';
import styles from './call_control_button.module.css';

interface CallControlButtonProps {
  icon: ReactNode;
  label: string;
  onPress: () => void;
  isActive?: boolean;
  /** The red one that ends the call. */
  endsCall?: boolean;
  busy?: boolean;
}

/** A round button over the picture of a call, with its word below. */
export const CallControlButton = ({
  icon,
  label,
  onPress,
  isActive = false,
  endsCall = false,
  busy = false,
}: CallControlButtonProps) => (
  <button
    type="button"
    className={styles.button}
    title={label}
    data-active={isActive}
    data-ends-call={endsCall}
    aria-busy={busy}
    onClick={onPress}
  >
    <span className={styles.circle} aria-hidden="true">
      {icon}
    </span>
    <span className={styles.label}>{label}</span>
  </button>
);
