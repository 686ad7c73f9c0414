import IcOutlineSchedule from '~icons/ic/outline-schedule';
import { TextField, type TextFieldProps } from './text_field';

type TimeFieldProps = Omit<
  TextFieldProps,
  'type' | 'inputMode' | 'formatter' | 'multiline' | 'rows' | 'hint' | 'prefix' | 'trailing' | 'maxLength'
>;

/** A time of day, chosen in the phone's own way; its value is "22:30", or "" while there is none. */
export const TimeField = (props: TimeFieldProps) => (
  <TextField icon={<IcOutlineSchedule />} {...props} type="time" />
);
