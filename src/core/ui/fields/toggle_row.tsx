import { type ReactNode, useId } from 'react';
import styles from './toggle_row.module.css';

export interface ToggleRowProps {
  label: ReactNode;
  /** Stands before the words of a switch. */
  icon?: ReactNode;
  /** What the choice means, in smaller letters. */
  description?: ReactNode;
  name?: string;
  checked?: boolean;
  defaultChecked?: boolean;
  onChange?: (checked: boolean) => void;
  disabled?: boolean;
  error?: string | null;
}

/** The whole row is the target; `CheckRow` and `SwitchRow` are what pages use. */
export function ToggleRow({
  kind,
  label,
  icon,
  description,
  onChange,
  error,
  ...input
}: ToggleRowProps & { kind: 'check' | 'switch' }) {
  const id = useId();
  const labelId = `${id}-label`;
  const descriptionId = `${id}-description`;
  return (
    <label className={`${styles.row} ${kind === 'switch' ? styles.reversed : ''}`}>
      <input
        {...input}
        type="checkbox"
        role={kind === 'switch' ? 'switch' : undefined}
        className={styles[kind]}
        aria-labelledby={labelId}
        aria-describedby={description || error ? descriptionId : undefined}
        aria-invalid={error ? true : undefined}
        onChange={(event) => onChange?.(event.currentTarget.checked)}
      />
      <span className={styles.texts}>
        <span id={labelId}>{label}</span>
        <span id={descriptionId} className={styles.description}>
          {description}
          {error && <span className={styles.error}>{error}</span>}
        </span>
      </span>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
    </label>
  );
}
