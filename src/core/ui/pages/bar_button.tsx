import type { ReactNode } from 'react';
import styles from './bar_button.module.css';

export interface PageAction {
  /** Stands below the icon: nobody has to guess. */
  label: string;
  icon: ReactNode;
  onPress: () => void;
  disabled?: boolean;
  /** For what can't be undone, and for emergencies. */
  danger?: boolean;
}

/** An action in a top bar: an icon over its word. */
export const BarButton = ({ label, icon, onPress, disabled, danger }: PageAction) => (
  <button
    type="button"
    className={`${styles.button} ${danger ? styles.danger : ''}`}
    disabled={disabled}
    onClick={onPress}
  >
    <span className={styles.icon} aria-hidden="true">
      {icon}
    </span>
    {label}
  </button>
);
