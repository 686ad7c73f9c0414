import { type ComponentProps, type ReactNode, useId } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import styles from './chip_group.module.css';
import { FieldLabel } from './field_label';
import { ReadField } from './read_field';

export interface ChipOption<Value extends string> {
  value: Value;
  label: string;
  icon?: ReactNode;
  /** Fills the chip once it is chosen, in place of the brand's colour. */
  tone?: Tone;
}

interface ChipGroupProps<Value extends string> {
  label: string;
  isLabelHidden?: boolean;
  options: readonly ChipOption<Value>[];
  disabled?: boolean;
  /** Why the choice can't be changed: it is then read like any other text. */
  locked?: string;
  error?: string | null;
  /** For filters above a list, which needs the room: those that don't fit are reached by a swipe. */
  inOneLine?: boolean;
  /** They are the steps of a scale, which fill one line where they fit. */
  isScale?: boolean;
  input: (option: Value) => ComponentProps<'input'>;
}

/** What was chosen earlier may stand behind the edge of one line. */
function showChosen(line: HTMLElement | null): void {
  const chip = line?.querySelector(':checked')?.parentElement;
  if (line && chip)
    line.scrollLeft = chip.offsetLeft - line.offsetLeft - (line.clientWidth - chip.offsetWidth) / 2;
}

/** The chips behind `ChoiceChips` and `MultiChoiceChips`. */
export function ChipGroup<Value extends string>({
  label,
  isLabelHidden = false,
  options,
  disabled,
  locked,
  error,
  inOneLine,
  isScale,
  input,
}: ChipGroupProps<Value>) {
  const errorId = useId();
  if (locked) {
    const chosen = options.filter(({ value }) => input(value).checked).map((option) => option.label);
    return <ReadField label={label} value={chosen.join(', ')} reason={locked} />;
  }
  return (
    <fieldset
      className={styles.group}
      aria-label={label}
      disabled={disabled}
      aria-describedby={error ? errorId : undefined}
    >
      {!isLabelHidden && (
        <div aria-hidden="true">
          <FieldLabel text={label} />
        </div>
      )}
      <div
        ref={inOneLine ? showChosen : undefined}
        className={styles.chips}
        data-in-one-line={inOneLine || undefined}
        data-scale={isScale || undefined}
      >
        {options.map((option) => (
          <label
            key={option.value}
            className={option.tone ? styles.toned : styles.chip}
            style={option.tone && toneStyle(option.tone)}
          >
            <input
              className={styles.input}
              aria-invalid={error ? true : undefined}
              {...input(option.value)}
            />
            {option.icon}
            <span>{option.label}</span>
          </label>
        ))}
      </div>
      {error && (
        <p id={errorId} className={styles.error}>
          {error}
        </p>
      )}
    </fieldset>
  );
}
