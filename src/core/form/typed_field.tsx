import IcOutlineSchedule from '~icons/ic/outline-schedule';
import {
  AnyPhoneFormatter,
  CodeFormatter,
  NameCaseFormatter,
  UpperCaseFormatter,
} from '../text/input_formatters';
import { useWording } from '../text/wording';
import { PasswordField } from '../ui/fields/password_field';
import { PhoneField } from '../ui/fields/phone_field';
import { TextField, type TextFieldProps } from '../ui/fields/text_field';
import { useFormField } from './form_field';
import type { TextQuestion } from './form_item';
import { NumberField } from './number_field';
import { keptText, shownText, textOf } from './text_answer';

const keyboards: Record<
  Exclude<TextQuestion['kind'], 'phone' | 'decimal' | 'whole' | 'password'>,
  Partial<TextFieldProps>
> = {
  text: {},
  capitals: { formatter: UpperCaseFormatter, autoCapitalize: 'characters', spellCheck: false },
  names: { formatter: NameCaseFormatter, autoCapitalize: 'words', spellCheck: false },
  anyPhone: { formatter: AnyPhoneFormatter, type: 'tel', inputMode: 'tel', autoComplete: 'tel' },
  email: { type: 'email', autoCapitalize: 'none', autoComplete: 'email' },
  website: { type: 'url', autoCapitalize: 'none', autoComplete: 'url' },
  time: { type: 'time', icon: <IcOutlineSchedule /> },
  digits: { inputMode: 'numeric' },
  code: { formatter: CodeFormatter, inputMode: 'numeric', autoComplete: 'one-time-code' },
};

/** A text or a telephone number of the form. */
export function TypedField(question: TextQuestion) {
  const {
    kind,
    name,
    label,
    hint,
    lines = 1,
    asTyped,
    most,
    isCounted,
    icon,
    autoComplete,
    required,
    locked,
    note,
  } = question;
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const field = {
    label: text(label),
    required,
    locked: locked && text(locked),
    error,
    defaultValue: shownText(kind, value),
    onChange: (typed: string) => change(asTyped ? typed : keptText(kind, typed)),
    ...(hint && { hint: text(hint) }),
    ...(note && { note: text(note) }),
    ...(autoComplete && { autoComplete }),
    ...(isCounted && { note: `${textOf(value).length} / ${most}` }),
  };
  if (kind === 'phone') return <PhoneField {...field} />;
  if (kind === 'decimal' || kind === 'whole') return <NumberField {...question} />;
  if (kind === 'password') return <PasswordField {...field} autoComplete="current-password" />;
  const size = { maxLength: most, multiline: lines > 1, rows: lines };
  return <TextField {...keyboards[kind]} {...field} {...size} {...(icon && { icon })} />;
}
