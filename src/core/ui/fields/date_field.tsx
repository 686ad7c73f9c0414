import IcOutlineCalendarToday from '~icons/ic/outline-calendar-today';
import { TextField, type TextFieldProps } from './text_field';

interface DateFieldProps
  extends Omit<
    TextFieldProps,
    'type' | 'inputMode' | 'formatter' | 'multiline' | 'rows' | 'hint' | 'prefix' | 'trailing' | 'maxLength'
  > {
  /** The first and the last day that can be chosen ("2027-01-31"). */
  min?: string;
  max?: string;
}

/** A calendar day, chosen in the phone's own way; its value is "2027-01-31", or "" while there is none. */
export const DateField = (props: DateFieldProps) => (
  <TextField icon={<IcOutlineCalendarToday />} {...props} type="date" />
);
