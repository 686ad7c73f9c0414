import { type ReactNode, useId } from 'react';
import type { PageLocation } from '../../navigation/paths';
import styles from './segmented_choice.module.css';

interface SegmentedChoiceProps<Value extends string> {
  /** What is being chosen; read out, not shown. */
  label: string;
  options: readonly { value: Value; label: string; icon?: ReactNode }[];
  /** Null as long as nothing is chosen. */
  value: Value | null;
  onChange: (value: Value) => void;
  disabled?: boolean;
}

/** One of two to four short words side by side. */
export function SegmentedChoice<Value extends string>({
  label,
  options,
  value,
  onChange,
  disabled,
}: SegmentedChoiceProps<Value>) {
  const name = useId();
  return (
    <fieldset className={styles.choice} aria-label={label} disabled={disabled}>
      {options.map((option) => (
        <label key={option.value} className={styles.segment}>
          <input
            type="radio"
            className={styles.input}
            name={name}
            value={option.value}
            checked={option.value === value}
            onChange={() => onChange(option.value)}
          />
          {option.icon}
          <span>{option.label}</span>
        </label>
      ))}
    </fieldset>
  );
}

interface SegmentedPagesProps {
  /** The page that shows has no location. */
  pages: readonly { label: string; location?: PageLocation }[];
}

/** The same look for pages that lead to each other; the one that shows has its heading here. */
export const SegmentedPages = ({ pages }: SegmentedPagesProps) => (
  <nav className={styles.choice}>
    {pages.map(({ label, location }) =>
      location ? (
        <a key={label} className={styles.segment} href={`#${location}`}>
          {label}
        </a>
      ) : (
        <h1 key={label} className={styles.segment} aria-current="page" tabIndex={-1}>
          {label}
        </h1>
      ),
    )}
  </nav>
);
