import { parseDateText } from '../../text/dates';

/** What stands in the three fields of a typed date. */
export interface TypedDay {
  day: string;
  month: string;
  year: string;
}

/** Also takes what `typedText` has made of a date that was only begun. */
export function splitDay(value: string): TypedDay {
  const [year = '', month = '', day = ''] = value.split('-');
  return { day: day.replace(/^0/, ''), month, year };
}

/** What stands in the three fields, "" when that is nothing: a date that was only begun comes back too. */
export const typedText = (typed: TypedDay): string =>
  joinDay(typed) || [typed.year, typed.month, typed.day].join('-').replace(/^--$/, '');

/** The calendar day ("1987-03-05"), or "" while it is incomplete or there is no such day. */
export function joinDay({ day, month, year }: TypedDay): string {
  if (year.length !== 4) return '';
  const text = `${year}-${month}-${day.padStart(2, '0')}`;
  return parseDateText(text) ? text : '';
}
