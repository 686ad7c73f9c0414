import { DrcPhoneDigitsFormatter } from '../../text/input_formatters';
import { DrcPhonePrefix } from './drc_phone_prefix';
import { TextField, type TextFieldProps } from './text_field';

type PhoneFieldProps = Omit<
  TextFieldProps,
  'type' | 'inputMode' | 'formatter' | 'prefix' | 'icon' | 'multiline' | 'rows'
>;

/** Holds the national digits; `toDrcInternationalPhone` makes the number that is sent of them. */
export const PhoneField = (props: PhoneFieldProps) => (
  <TextField
    hint="8X XXX XXXX"
    autoComplete="tel-national"
    {...props}
    type="tel"
    inputMode="tel"
    formatter={DrcPhoneDigitsFormatter}
    prefix={<DrcPhonePrefix />}
  />
);
