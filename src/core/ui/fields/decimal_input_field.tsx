import { TextField, type TextFieldProps } from './text_field';

type DecimalInputFieldProps = Omit<
  TextFieldProps,
  'type' | 'inputMode' | 'trailing' | 'multiline' | 'rows'
> & {
  /** The unit. */
  suffix?: string;
};

/** Holds what was typed; `parseDecimalField` reads the number. */
export const DecimalInputField = ({ suffix, ...props }: DecimalInputFieldProps) => (
  <TextField
    autoComplete="off"
    {...props}
    inputMode="decimal"
    trailing={suffix && <span style={{ paddingInline: 10 }}>{suffix}</span>}
  />
);
