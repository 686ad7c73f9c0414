import type { JsonMap } from '../backend/json_map';
import type { Wording } from '../text/wording';
import { useFormResult } from './form_field';
import { textOf } from './text_answer';
import { TypedField } from './typed_field';

interface LastingTextProps {
  name: string;
  label: Wording;
  isShown: (values: JsonMap) => boolean;
  lines?: number;
}

function LastingText({ isShown, ...question }: LastingTextProps) {
  return useFormResult(isShown) && <TypedField kind="text" {...question} />;
}

/** A text that is sent as it was typed, also when another answer has hidden it since. */
export const lastingText = <Name extends string>(
  name: Name,
  label: Wording,
  isShown: (values: JsonMap) => boolean,
  lines?: number,
) =>
  ({
    kind: 'own',
    name,
    read: (value: unknown) => textOf(value).trim(),
    view: <LastingText name={name} label={label} isShown={isShown} lines={lines} />,
  }) as const;
