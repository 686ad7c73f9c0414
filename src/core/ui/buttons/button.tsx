import { type MouseEvent, type ReactNode, useRef } from 'react';
import { Spinner } from '../pages/spinner';
import styles from './button.module.css';
import { usePassedFocus } from './use_passed_focus';
import { useSpokenLabel } from './what_about';

export interface ButtonProps {
  label: string;
  /** A request that the button started still runs: it turns, and pressing it again does nothing. */
  busy?: boolean;
  /** What it is busy with, where somebody has to know. */
  doing?: string | undefined;
  /** Without an action the button is off, unless it submits its form. */
  onPress?: () => void;
  type?: 'button' | 'submit';
  /** The id of the form that it submits, where it stands outside of it. */
  form?: string;
  icon?: ReactNode;
  disabled?: boolean;
  /** For what can't be undone. */
  danger?: boolean;
  /** For shaking hands. */
  huge?: boolean;
  /** For a button that shows something below itself and hides it again: whether it is shown. */
  expanded?: boolean;
}

interface Look {
  look: 'primary' | 'outlined' | 'tonal' | 'text';
}

/** What the four kinds of buttons share; pages use those. */
export function Button({
  look,
  label,
  busy = false,
  doing,
  onPress,
  type = 'button',
  form,
  icon,
  disabled = false,
  danger = false,
  huge = false,
  expanded,
}: ButtonProps & Look) {
  const button = useRef<HTMLButtonElement>(null);
  usePassedFocus(button);
  const spokenLabel = useSpokenLabel(label);
  // A busy button stays focusable, so that the keyboard doesn't lose its place while a request runs.
  const press = (event: MouseEvent) => {
    if (busy) event.preventDefault();
    else onPress?.();
  };
  return (
    <button
      ref={button}
      type={type}
      form={form}
      className={`${styles.button} ${styles[look]} ${danger ? styles.danger : ''} ${huge ? styles.huge : ''}`}
      disabled={disabled || (type === 'button' && !onPress && !busy)}
      aria-label={spokenLabel}
      aria-disabled={busy || undefined}
      aria-busy={busy || undefined}
      aria-expanded={expanded}
      onClick={press}
    >
      <span className={styles.content}>
        {icon && (
          <span className={styles.icon} aria-hidden="true">
            {icon}
          </span>
        )}
        <span>{label}</span>
      </span>
      {busy && (
        <span className={styles.busy}>
          <Spinner />
          {doing}
        </span>
      )}
    </button>
  );
}
