import { useLanguage } from '../text/language';
import { formatQuantity } from '../text/numbers';
import { useWording } from '../text/wording';
import { DecimalInputField } from '../ui/fields/decimal_input_field';
import { useFormField, useFormMap, useFormResult } from './form_field';
import type { TextQuestion } from './form_item';
import { textProblem } from './form_problems';
import { textOf } from './text_answer';

/** A number of the form, which may have been written as one says it. */
export function NumberField(question: TextQuestion) {
  const { name, label, hint, unit, required, locked, note, meant } = question;
  const text = useWording();
  const language = useLanguage();
  const { value, error: found, change, changeAll, beside } = useFormField(name);
  const form = useFormMap();
  const typed = textOf(value).trim();
  // Another unit may have mended it.
  const error = typed && !textProblem(question, typed, form.values()) ? null : found;
  const findMeant = () => (error && meant?.(textOf(value), beside())) || null;
  const offered = useFormResult(() => {
    const found = findMeant();
    return found && text(found.text);
  });
  return (
    <DecimalInputField
      label={text(label)}
      required={required}
      locked={locked && text(locked)}
      error={error}
      hint={hint && text(hint)}
      note={note && text(note)}
      suffix={unit}
      value={typeof value === 'number' ? formatQuantity(language, value) : textOf(value)}
      onChange={(typed) => change(typed.trim())}
      meant={offered ? { text: offered, write: () => changeAll({ ...findMeant()?.answers }) } : null}
    />
  );
}
