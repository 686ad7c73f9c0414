import { userErrorWording } from '../errors/app_error_sentences';
import { localNow } from '../state/server_clock';
import { formatIsoDate, parseDateText } from '../text/dates';
import type { Wording } from '../text/wording';
import { type DayRange, dayProblem } from '../ui/fields/date_range';
import { textOf } from './text_answer';

const latestExpiryYears = 20;

/** The calendar day of a form's value, which may come with a time; "" for a date that was only begun. */
export function dayOf(value: unknown): string {
  const day = textOf(value).slice(0, 10);
  return parseDateText(day) ? day : '';
}

/** When a document that is valid today can expire. */
export const expiryRange = (today: Date, years = latestExpiryYears): Required<DayRange> => ({
  first: formatIsoDate(today),
  last: `${today.getFullYear() + years}-01-01`,
});

export function expiryProblem(
  value: unknown,
  today = localNow(),
  range = expiryRange(today),
): Wording | null {
  if (dayOf(value) >= range.first) return dayProblem(dayOf(value), range);
  return userErrorWording('documentExpired');
}
