import { useId, useState } from 'react';
import { type PickLocalized, useLanguage, usePickLocalized } from '../../text/language';
import { FieldLabel } from './field_label';
import { type Option, SelectField } from './select_field';
import { TextField } from './text_field';
import styles from './typed_date_field.module.css';
import { joinDay, splitDay, type TypedDay } from './typed_day';

interface TypedDateFieldProps {
  label: string;
  required?: boolean;
  name?: string;
  defaultValue?: string;
  /** Gets the day ("1987-03-05"), or "" while it is incomplete or there is no such day. */
  onChange?: (day: string) => void;
  error?: string | null;
}

const monthNumbers = Array.from({ length: 12 }, (_, index) => index + 1);

/** A date that people know by heart, such as their birthday: typing it is faster than leafing through years. */
export function TypedDateField({
  label,
  required,
  name,
  defaultValue = '',
  onChange,
  error: missing,
}: TypedDateFieldProps) {
  const pickLocalized = usePickLocalized();
  const months = useMonths();
  const errorId = useId();
  const [typed, setTyped] = useState(() => splitDay(defaultValue));
  const change = (part: Partial<TypedDay>) => {
    const next = { ...typed, ...part };
    setTyped(next);
    onChange?.(joinDay(next));
  };
  const error = wrongDay(pickLocalized, typed, missing) ?? missing;
  const part = { isLabelHidden: true, isMarked: Boolean(error) };
  return (
    <fieldset className={styles.field} aria-label={label} aria-describedby={error ? errorId : undefined}>
      <div aria-hidden="true">
        <FieldLabel text={label} required={required} />
      </div>
      <div className={styles.parts}>
        <TextField
          {...part}
          label={pickLocalized('Jour', 'Day')}
          hint={pickLocalized('Jour', 'Day')}
          inputMode="numeric"
          autoComplete="bday-day"
          maxLength={2}
          formatter={digitsOnly}
          value={typed.day}
          onChange={(day) => change({ day })}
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
          autoComplete="bday-year"
          maxLength={4}
          formatter={digitsOnly}
          value={typed.year}
          onChange={(year) => change({ year })}
        />
      </div>
      {name && <input type="hidden" name={name} value={joinDay(typed)} />}
      {error && (
        <p id={errorId} className={styles.error}>
          {error}
        </p>
      )}
    </fieldset>
  );
}

/** What is wrong with a date that has been filled in; a year may still be on its way until the form complains. */
function wrongDay(
  pickLocalized: PickLocalized,
  typed: TypedDay,
  complaint: string | null | undefined,
): string | null {
  const isFilledIn = typed.day !== '' && typed.month !== '' && typed.year !== '';
  if (!isFilledIn || joinDay(typed) !== '') return null;
  if (typed.year.length === 4) return pickLocalized("Cette date n'existe pas.", 'There is no such date.');
  return complaint
    ? pickLocalized("Écrivez l'année en quatre chiffres.", 'Write the year with four digits.')
    : null;
}

const digitsOnly = (text: string) => {
  const digits = text.replace(/\D/g, '');
  return { text: digits, caret: digits.length };
};

function useMonths(): Option[] {
  const names = new Intl.DateTimeFormat(useLanguage(), { month: 'long', timeZone: 'UTC' });
  return monthNumbers.map((month) => ({
    value: String(month).padStart(2, '0'),
    label: names.format(Date.UTC(2000, month - 1)),
  }));
}
