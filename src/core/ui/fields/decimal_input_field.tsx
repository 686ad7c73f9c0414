import { usePickLocalized } from '../../text/language';
import { OutlinedButton } from '../buttons/outlined_button';
import { TextField, type TextFieldProps } from './text_field';

type DecimalInputFieldProps = Omit<
  TextFieldProps,
  'type' | 'inputMode' | 'trailing' | 'multiline' | 'rows'
> & {
  /** The unit. */
  suffix?: string;
  /** What may have been meant by what is wrong ("130/80"); a tap writes that instead. */
  meant?: { text: string; write: () => void } | null;
};

/** Holds what was typed; `parseDecimalField` reads the number. */
export function DecimalInputField({ suffix, meant, ...props }: DecimalInputFieldProps) {
  const pickLocalized = usePickLocalized();
  const asked = meant && {
    error: pickLocalized(`Vouliez-vous dire ${meant.text} ?`, `Did you mean ${meant.text}?`),
    remedy: (
      <OutlinedButton
        label={pickLocalized(`Oui, ${meant.text}`, `Yes, ${meant.text}`)}
        onPress={meant.write}
      />
    ),
  };
  return (
    <TextField
      autoComplete="off"
      {...props}
      {...asked}
      inputMode="decimal"
      trailing={suffix && <span style={{ paddingInline: 10 }}>{suffix}</span>}
    />
  );
}
