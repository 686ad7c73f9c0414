import { useId } from 'react';
import styles from './radio_rows.module.css';
import type { Option } from './select_field';

interface RadioRowsProps<Value extends string> {
  /** What is chosen. */
  label: string;
  options: readonly (Option<Value> & { description?: string })[];
  /** Null as long as nothing is chosen. */
  value: Value | null;
  onChange: (value: Value) => void;
  disabled?: boolean;
}

/** One of a few, each with a line that says what it means. */
export function RadioRows<Value extends string>(props: RadioRowsProps<Value>) {
  const { label, options, value: chosen, onChange, disabled } = props;
  const id = useId();
  return (
    <fieldset className={styles.group} disabled={disabled}>
      <legend className={styles.legend}>{label}</legend>
      {options.map(({ value, label: title, description }) => (
        <label key={value} className={styles.row}>
          <input
            type="radio"
            className={styles.mark}
            name={id}
            checked={value === chosen}
            aria-labelledby={`${id}-${value}`}
            aria-describedby={description && `${id}-${value}-description`}
            onChange={() => onChange(value)}
          />
          <span className={styles.texts}>
            <span id={`${id}-${value}`} className={styles.title}>
              {title}
            </span>
            {description && (
              <span id={`${id}-${value}-description`} className={styles.description}>
                {description}
              </span>
            )}
          </span>
        </label>
      ))}
    </fieldset>
  );
}
