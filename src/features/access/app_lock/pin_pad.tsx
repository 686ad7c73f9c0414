import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import IcRoundBackspace from '~icons/ic/round-backspace';
import IcRoundFingerprint from '~icons/ic/round-fingerprint';
import IcRoundLock from '~icons/ic/round-lock';
import { usePickLocalized } from '../../../core/text/language';
import { longestPause } from '../../../core/ui/fields/scanned_code';
import visuallyHidden from '../../../core/ui/visually_hidden.module.css';
import styles from './pin_pad.module.css';

const pinLength = 6;

/** What is being typed, as the pad shows it; a whole PIN is handed on. */
export function useTypedPin(onTyped: (pin: string) => void) {
  const [pin, setPin] = useState('');
  const [error, setError] = useState<string | null>(null);
  return {
    pad: {
      entered: pin.length,
      error,
      onBackspace: () => setPin(pin.slice(0, -1)),
      onForget: () => setPin(''),
      onDigit(digit: string) {
        if (pin.length === pinLength) return;
        setError(null);
        setPin(pin + digit);
        if (pin.length + 1 === pinLength) onTyped(pin + digit);
      },
    },
    startAgain(why: string | null = null) {
      setPin('');
      setError(why);
    },
  };
}

interface PinPadProps {
  /** Stands above all else. */
  news?: ReactNode;
  title: string;
  subtitle: string;
  /** How many digits have been typed. */
  entered: number;
  error: string | null;
  onDigit: (digit: string) => void;
  onBackspace: () => void;
  onForget: () => void;
  onFingerprint?: () => void;
  children?: ReactNode;
}

export function PinPad({ news, title, subtitle, entered, error, children, ...actions }: PinPadProps) {
  const pickLocalized = usePickLocalized();
  useKeyboard(actions);
  return (
    <main className={styles.pad}>
      {news}
      <div className={styles.texts} aria-live="polite">
        <IcRoundLock className={styles.padlock} aria-hidden="true" />
        <h1 ref={focusOnce} className={styles.title} tabIndex={-1}>
          {title}
        </h1>
        <p className={styles.subtitle}>{subtitle}</p>
      </div>
      <div className={styles.dots} role="status">
        <span className={visuallyHidden.hidden}>
          {pickLocalized(`${entered} chiffres sur ${pinLength}`, `${entered} of ${pinLength} digits`)}
        </span>
        {Array.from({ length: pinLength }, (_, place) => (
          <span key={place} className={place < entered ? styles.filled : styles.dot} />
        ))}
      </div>
      <p className={styles.error} role="alert">
        {error}
      </p>
      <div className={styles.keys}>
        {['1', '2', '3', '4', '5', '6', '7', '8', '9'].map((digit) => (
          <DigitKey key={digit} digit={digit} onPress={actions.onDigit} />
        ))}
        {actions.onFingerprint ? (
          <button
            type="button"
            className={styles.key}
            aria-label={pickLocalized('Déverrouiller Tuvela', 'Unlock Tuvela')}
            onClick={actions.onFingerprint}
          >
            <IcRoundFingerprint className={styles.fingerprint} aria-hidden="true" />
          </button>
        ) : (
          <span />
        )}
        <DigitKey digit="0" onPress={actions.onDigit} />
        <button
          type="button"
          className={styles.key}
          aria-label={pickLocalized('Effacer le dernier chiffre', 'Delete the last digit')}
          onClick={actions.onBackspace}
        >
          <IcRoundBackspace aria-hidden="true" />
        </button>
      </div>
      {children}
    </main>
  );
}

const DigitKey = ({ digit, onPress }: { digit: string; onPress: (digit: string) => void }) => (
  <button type="button" className={styles.key} onClick={() => onPress(digit)}>
    {digit}
  </button>
);

const focusOnce = (heading: HTMLElement | null) => heading?.focus();

/** A keyboard types the PIN as well. So does a scanner, but the digits of a code with letters aren't an attempt. */
function useKeyboard({
  onDigit,
  onBackspace,
  onForget,
}: Pick<PinPadProps, 'onDigit' | 'onBackspace' | 'onForget'>): void {
  const letterAt = useRef(Number.NEGATIVE_INFINITY);
  const type = useEffectEvent(({ key, timeStamp }: KeyboardEvent) => {
    if (key === 'Backspace') return onBackspace();
    // The space bar presses the digit that has the focus.
    if (key.length > 1 || key === ' ') return;
    const isOfCode = timeStamp - letterAt.current < longestPause;
    if (/\d/.test(key) && !isOfCode) return onDigit(key);
    letterAt.current = timeStamp;
    onForget();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => type(event);
    addEventListener('keydown', listener);
    return () => removeEventListener('keydown', listener);
  }, []);
}
