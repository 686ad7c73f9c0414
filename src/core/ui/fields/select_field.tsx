import IcRoundExpandMore from '~icons/ic/round-expand-more';
import { usePickLocalized } from '../../text/language';
import { FieldFrame, type FieldFrameProps, placeHint } from './field_frame';
import { ReadField } from './read_field';
import styles from './select_field.module.css';
export interface Option<Value extends string = string> {
  value: Value;
  label: string;
}

interface SelectFieldProps<Value extends string> extends Omit<FieldFrameProps, 'prefix' | 'trailing'> {
  options: readonly Option<Value>[];
  name?: string;
  /** What stands there while nothing is chosen. */
  hint?: string;
  value?: Value | null;
  defaultValue?: Value;
  onChange?: (value: Value) => void;
  disabled?: boolean;
}

/** One of a list, chosen in the phone's own way. */
export function SelectField<Value extends string>({
  options,
  name,
  hint,
  value,
  defaultValue,
  onChange,
  disabled,
  note,
  locked,
  ...frame
}: SelectFieldProps<Value>) {
  const pickLocalized = usePickLocalized();
  const placed = placeHint(hint, note);
  const isControlled = value !== undefined;
  // React would show the first option in place of a value that isn't among them, or not yet.
  const shown = options.some((option) => option.value === value) ? (value ?? '') : '';
  if (locked) {
    const chosen = options.find((option) => option.value === (value ?? defaultValue));
    return <ReadField label={frame.label} value={chosen?.label ?? ''} reason={locked} />;
  }
  return (
    <FieldFrame {...frame} note={value ? note : placed.note}>
      {({ className, ...attributes }) => (
        <>
          <select
            {...attributes}
            className={`${className} ${styles.select}`}
            name={name}
            disabled={disabled}
            value={isControlled ? shown : undefined}
            defaultValue={isControlled ? undefined : (defaultValue ?? '')}
            onChange={(event) => {
              const chosen = options.find((option) => option.value === event.currentTarget.value);
              if (chosen) onChange?.(chosen.value);
            }}
          >
            <option value="" disabled hidden>
              {placed.hint ?? pickLocalized('Sélectionner', 'Select')}
            </option>
            {options.map((option) => (
              <option key={option.value} value={option.value}>
                {option.label}
              </option>
            ))}
          </select>
          <IcRoundExpandMore className={styles.arrow} aria-hidden="true" />
        </>
      )}
    </FieldFrame>
  );
}
