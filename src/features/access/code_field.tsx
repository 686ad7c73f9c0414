import { CodeFormatter } from '../../core/text/input_formatters';
import { usePickLocalized } from '../../core/text/language';
import { TextField, type TextFieldProps } from '../../core/ui/fields/text_field';

interface CodeFieldProps extends Pick<TextFieldProps, 'error'> {
  value: string;
  onChange: (code: string) => void;
}

/** For the six digits that an SMS has brought. */
export function CodeField(field: CodeFieldProps) {
  const pickLocalized = usePickLocalized();
  return (
    <TextField
      {...field}
      label={pickLocalized('Code à 6 chiffres', '6-digit code')}
      formatter={CodeFormatter}
      inputMode="numeric"
      autoComplete="one-time-code"
    />
  );
}
