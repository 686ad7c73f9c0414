import type { JsonMap } from '../../core/backend/json_map';
import { useFormField, useFormResult } from '../../core/form/form_field';
import type { Problems } from '../../core/form/form_map';
import { missingAnswer } from '../../core/form/form_problems';
import { textOf } from '../../core/form/text_answer';
import { useWording, type Wording } from '../../core/text/wording';
import { DecimalInputField } from '../../core/ui/fields/decimal_input_field';
import { amountProblem } from './written_amounts';

/** Says for the forms of a table in which currency their amounts are. */
export const currencyQuestion = { kind: 'own', name: 'currency', read: textOf, view: null } as const;

interface AmountFieldProps {
  name: string;
  label: Wording;
}

/** An amount that has to be there, in the currency of its form. */
export function AmountField({ name, label }: AmountFieldProps) {
  const text = useWording();
  const currency = useFormResult((values) => textOf(values.currency));
  const { value, error, change } = useFormField(name);
  return (
    <DecimalInputField
      label={text(label)}
      required
      suffix={currency}
      defaultValue={textOf(value)}
      onChange={change}
      error={error}
    />
  );
}

/** Why a form can't be sent with what stands, or doesn't, in the place of an amount. */
export const missingAmount = (value: unknown): Wording | null => {
  const typed = textOf(value).trim();
  return typed ? amountProblem(typed) : missingAnswer;
};

/** Answers with what was typed; `centsIn` reads it. */
export const amountQuestion = <Name extends string>(name: Name, label: Wording) =>
  ({
    kind: 'own',
    name,
    read: textOf,
    view: <AmountField name={name} label={label} />,
    problems(values: JsonMap): Problems {
      const problem = missingAmount(values[name]);
      return problem ? { [name]: problem } : {};
    },
  }) as const;
