import { useId, useState } from 'react';
import type { InputFormatter } from '../../text/input_formatters';
import { type PickLocalized, useLanguage, usePickLocalized } from '../../text/language';
import { useFormat } from '../../text/use_format';
import { wordingText } from '../../text/wording';
import styles from './date_field.module.css';
import { dayProblem } from './date_range';
import { FieldLabel } from './field_label';
import { ReadField } from './read_field';
import { type Option, SelectField } from './select_field';
import { TextField } from './text_field';
import { joinDay, splitDay, type TypedDay, typedText } from './typed_day';

interface DateFieldProps {
  label: string;
  required?: boolean;
  name?: string;
  /** The day to begin with ("1987-03-05"). */
  defaultValue?: string;
  /** Gets the day, or "" while it is incomplete or there is no such day; and what stands there in any case. */
  onChange?: (day: string, typed: string) => void;
  error?: string | null;
  note?: string;
  /** The first and the last day that make sense here. */
  min?: string;
  max?: string;
  /** The phone may fill in the birthday of its owner. */
  isBirthday?: boolean;
  /** Why the day can't be changed. */
  locked?: string;
}

const monthNumbers = Array.from({ length: 12 }, (_, index) => index + 1);

/**
 * A calendar day. People know it by heart or read it off a document: typing it is faster than leafing through years
 * in a calendar.
 */
export function DateField(props: DateFieldProps) {
  const { label, required, name, defaultValue = '', onChange, note, min, max, isBirthday, locked } = props;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const months = useMonths();
  const id = useId();
  const [typed, setTyped] = useState(() => splitDay(defaultValue));
  const [isLeft, setLeft] = useState(false);
  if (locked) {
    return <ReadField label={label} value={defaultValue && format.date(defaultValue)} reason={locked} />;
  }
  const change = (part: Partial<TypedDay>) => {
    const next = { ...typed, ...part };
    setTyped(next);
    onChange?.(joinDay(next), typedText(next));
  };
  const day = joinDay(typed);
  const outside = day === '' ? null : dayProblem(day, { first: min, last: max });
  const error =
    wrongDay(pickLocalized, typed, isLeft || Boolean(props.error)) ??
    props.error ??
    (outside && wordingText(pickLocalized, outside));
  const part = { isLabelHidden: true, isMarked: Boolean(error) };
  return (
    <fieldset
      className={styles.field}
      aria-label={label}
      aria-describedby={error || note ? id : undefined}
      onFocus={() => setLeft(false)}
      onBlur={({ currentTarget, relatedTarget }) => setLeft(!currentTarget.contains(relatedTarget))}
    >
      <div aria-hidden="true">
        <FieldLabel text={label} required={required} />
      </div>
      <div className={styles.parts}>
        <TextField
          {...part}
          label={pickLocalized('Jour', 'Day')}
          hint={pickLocalized('Jour', 'Day')}
          inputMode="numeric"
          autoComplete={isBirthday ? 'bday-day' : 'off'}
          formatter={twoDigits}
          value={typed.day}
          onChange={(changed) => change({ day: changed })}
        />
        <SelectField
          {...part}
          label={pickLocalized('Mois', 'Month')}
          hint={pickLocalized('Mois', 'Month')}
          options={months}
          value={typed.month}
          onChange={(month) => change({ month })}
        />
        <TextField
          {...part}
          label={pickLocalized('Année', 'Year')}
          hint={pickLocalized('Année', 'Year')}
          inputMode="numeric"
          autoComplete={isBirthday ? 'bday-year' : 'off'}
          formatter={fourDigits}
          value={typed.year}
          onChange={(year) => change({ year })}
        />
      </div>
      {name && <input type="hidden" name={name} value={day} />}
      <div id={id}>
        {error && <p className={styles.error}>{error}</p>}
        {note && <p className={styles.note}>{note}</p>}
      </div>
    </fieldset>
  );
}

/** What is wrong with a date that somebody has begun; while she types, the rest may still be on its way. */
function wrongDay(pickLocalized: PickLocalized, typed: TypedDay, isDone: boolean): string | null {
  const { day, month, year } = typed;
  if (joinDay(typed) !== '' || day + month + year === '') return null;
  const isFilledIn = day !== '' && month !== '' && year !== '';
  if (isFilledIn && year.length === 4)
    return pickLocalized("Cette date n'existe pas.", 'There is no such date.');
  if (!isDone) return null;
  return isFilledIn
    ? pickLocalized("Écrivez l'année en quatre chiffres.", 'Write the year with four digits.')
    : pickLocalized("Complétez le jour, le mois et l'année.", 'Complete the day, the month and the year.');
}

/** The field's own limit would swallow what a phone's keyboard writes over a full one. */
const atMost =
  (count: number): InputFormatter =>
  (text) => {
    const digits = text.replace(/\D/g, '').slice(0, count);
    return { text: digits, caret: digits.length };
  };
const twoDigits = atMost(2);
const fourDigits = atMost(4);

function useMonths(): Option[] {
  const names = new Intl.DateTimeFormat(useLanguage(), { month: 'long', timeZone: 'UTC' });
  return monthNumbers.map((month) => ({
    value: String(month).padStart(2, '0'),
    label: names.format(Date.UTC(2000, month - 1)),
  }));
}
