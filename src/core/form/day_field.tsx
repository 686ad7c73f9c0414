import { localNow } from '../state/server_clock';
import { useWording } from '../text/wording';
import { DateField } from '../ui/fields/date_field';
import { dayOf } from './day_answer';
import { useFormField, useFormResult } from './form_field';
import type { DateQuestion } from './form_item';
import { textOf } from './text_answer';

/** A calendar day of the form. */
export function DayField({ kind, name, label, range, check, required, locked, note }: DateQuestion) {
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const day = dayOf(value);
  const wrong = useFormResult((values) => {
    const problem = day && check?.(day, values);
    return problem ? text(problem) : null;
  });
  const limits = range?.(localNow());
  return (
    <DateField
      label={text(label)}
      required={required}
      isBirthday={kind === 'birthday'}
      min={limits?.first}
      max={limits?.last}
      locked={locked && text(locked)}
      error={error ?? wrong}
      note={note && text(note)}
      defaultValue={textOf(value).slice(0, 10)}
      onChange={(_day, typed) => change(typed || null)}
    />
  );
}
