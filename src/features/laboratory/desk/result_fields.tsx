import { type RefObject, useEffect, useRef } from 'react';
import IcRoundHistory from '~icons/ic/round-history';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import { textOf } from '../../../core/form/text_answer';
import type { InputFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { notANumber, parseDecimalField } from '../../../core/text/numbers';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { type TextControl, TextField } from '../../../core/ui/fields/text_field';

/** Lets through what a number consists of, and the signs of "<5". */
const NumberFormatter: InputFormatter = (text, caret) => {
  const kept = (part: string) => part.replace(/[^0-9.,<>-]/g, '');
  return { text: kept(text), caret: kept(text.slice(0, caret)).length };
};

/** Whoever enters a series of results begins to type at once. */
const useFirstFocus = (field: RefObject<TextControl | null>, isFirst: boolean) =>
  useEffect(() => {
    if (isFirst) field.current?.focus();
  }, [field, isFirst]);

interface NumberFieldProps {
  name: string;
  label: Wording;
  /** The name of the text that takes "<5", which is no number. */
  text?: string;
}

function NumberField({ name, label, text: textName }: NumberFieldProps) {
  const text = useWording();
  const format = useFormat();
  const field = useRef<TextControl>(null);
  const { value, error, changeAll } = useFormField(name);
  useFirstFocus(field, textName !== undefined);
  const typed = typeof value === 'number' ? format.quantity(value) : textOf(value);
  const number = parseDecimalField(typed);
  const change = (entered: string) => {
    if (!/[<>]/.test(entered)) return changeAll({ [name]: entered });
    if (!textName) return changeAll({ [name]: entered.replace(/[<>]/g, '') });
    changeAll({ [name]: '', [textName]: entered });
    // The text is the form's only field of several lines.
    field.current?.form?.querySelector('textarea')?.focus();
  };
  return (
    <DecimalInputField
      ref={field}
      label={text(label)}
      value={typed}
      onChange={change}
      formatter={NumberFormatter}
      error={error}
      // Many write a hundred and fifty thousand as "150.000", which is 150.
      note={number != null && /[.,]\d{3}$/.test(typed) ? `= ${format.quantity(number)}` : undefined}
    />
  );
}

/** A question for a number; what stands there and is none keeps the form open. */
export const numberQuestion = <Name extends string>(name: Name, label: Wording, text?: string) =>
  ({
    kind: 'own',
    name,
    read: (value: unknown) => parseDecimalField(textOf(value)),
    problems: (values: JsonMap) => {
      const typed = textOf(values[name]).trim();
      return typed !== '' && parseDecimalField(typed) == null ? { [name]: notANumber } : {};
    },
    view: <NumberField name={name} label={label} text={text} />,
  }) as const;

function WrittenResult({ name, label }: { name: string; label: Wording }) {
  const text = useWording();
  const { value, change } = useFormField(name);
  return <TextField label={text(label)} multiline rows={2} value={textOf(value)} onChange={change} />;
}

/** The result in words, into which a value with "<" moves. */
export const writtenQuestion = <Name extends string>(name: Name, label: Wording) =>
  ({
    kind: 'own',
    name,
    read: (value: unknown) => textOf(value).trim(),
    view: <WrittenResult name={name} label={label} />,
  }) as const;

function ProposedLimits() {
  const pickLocalized = usePickLocalized();
  const ages = useFormResult(({ proposedFor }) => textOf(proposedFor));
  if (!ages) return null;
  return (
    <InfoNote icon={<IcRoundHistory />} tone="orange">
      {pickLocalized(
        `Unité et limites reprises de votre dernière saisie (${ages})\u00a0: vérifiez-les pour ce patient.`,
        `Unit and limits taken from your last entry (${ages}): check them for this patient.`,
      )}
    </InfoNote>
  );
}

/** Says that what stands in the fields below was proposed by the phone, and for which ages it was sent. */
export const proposedLimitsNote = {
  kind: 'own',
  name: 'proposedFor',
  read: textOf,
  view: <ProposedLimits />,
} as const;
