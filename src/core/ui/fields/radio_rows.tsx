import { useId } from 'react';
import { FieldLabel } from './field_label';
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
  required?: boolean;
  error?: string | null;
}

/** One of a few, each with a line that says what it means. */
export function RadioRows<Value extends string>(props: RadioRowsProps<Value>) {
  const { label, options, value: chosen, onChange, disabled, required, error } = props;
  const id = useId();
  return (
    <fieldset
      className={styles.group}
      disabled={disabled}
      aria-describedby={error ? `${id}-error` : undefined}
    >
      <legend className={styles.legend}>
        <FieldLabel text={label} required={required} />
      </legend>
      {options.map(({ value, label: title, description }) => (
        <label key={value} className={styles.row}>
          <input
            type="radio"
            className={styles.mark}
            name={id}
            checked={value === chosen}
            aria-invalid={error ? true : undefined}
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
      {error && (
        <p id={`${id}-error`} className={styles.error}>
          {error}
        </p>
      )}
    </fieldset>
  );
}
