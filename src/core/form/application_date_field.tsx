import { useWording } from '../text/wording';
import { DateField } from '../ui/fields/date_field';
import { TypedDateField } from '../ui/fields/typed_date_field';
import { dayOf, expiryRange } from './day_answer';
import { useFormField } from './form_field';
import type { DateQuestion } from './form_item';

/** A calendar day of the form. */
export function ApplicationDateField({ kind, name, label, required, disabled }: DateQuestion) {
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const field = {
    label: text(label),
    required,
    error,
    defaultValue: dayOf(value),
    onChange: (day: string) => change(day || null),
  };
  if (kind === 'date') return <TypedDateField {...field} />;
  const { first, last } = expiryRange(new Date());
  return <DateField {...field} disabled={disabled} min={first} max={last} />;
}
