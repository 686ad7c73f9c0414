import { useWording } from '../text/wording';
import { DateField } from '../ui/fields/date_field';
import { useFormField } from './form_field';
import type { DateQuestion } from './form_item';
import { textOf } from './text_answer';

/** A calendar day of the form. */
export function DayField({ kind, name, label, range, required, locked, note }: DateQuestion) {
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const limits = range?.(new Date());
  return (
    <DateField
      label={text(label)}
      required={required}
      isBirthday={kind === 'birthday'}
      min={limits?.first}
      max={limits?.last}
      locked={locked && text(locked)}
      error={error}
      note={note && text(note)}
      defaultValue={textOf(value).slice(0, 10)}
      onChange={(_day, typed) => change(typed || null)}
    />
  );
}
