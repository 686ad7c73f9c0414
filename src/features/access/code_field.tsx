import type { InputFormatter } from '../../core/text/input_formatters';
import { usePickLocalized } from '../../core/text/language';
import { TextField, type TextFieldProps } from '../../core/ui/fields/text_field';

const codeLength = 6;

/** Codes are often pasted as they were shown: "123 456". */
const onlyDigits = (text: string): string => text.replace(/\D/g, '').slice(0, codeLength);
const codeFormatter: InputFormatter = (text, caret) => ({
  text: onlyDigits(text),
  caret: onlyDigits(text.slice(0, caret)).length,
});

export const isWholeCode = (code: string): boolean => code.length === codeLength;

interface CodeFieldProps extends Pick<TextFieldProps, 'note' | 'error'> {
  value: string;
  onChange: (code: string) => void;
}

/** For the six digits that an SMS or an authenticator application has shown. */
export function CodeField(field: CodeFieldProps) {
  const pickLocalized = usePickLocalized();
  return (
    <TextField
      {...field}
      label={pickLocalized('Code à 6 chiffres', '6-digit code')}
      formatter={codeFormatter}
      inputMode="numeric"
      autoComplete="one-time-code"
    />
  );
}
