import { userErrorWording } from '../errors/app_error';
import { formatDateText, formatIsoDate } from '../text/dates';
import type { Wording } from '../text/wording';
import { type DayRange, keepDayInRange } from '../ui/fields/date_range';
import { textOf } from './text_answer';

const latestExpiryYears = 20;

/** The calendar day of a form's value, which may come with a time. */
export const dayOf = (value: unknown): string => textOf(value).slice(0, 10);

/** When a document that is valid today can expire. */
export const expiryRange = (today: Date): Required<DayRange> => ({
  first: formatIsoDate(today),
  last: `${today.getFullYear() + latestExpiryYears}-01-01`,
});

/** A day that was typed can lie outside of what a calendar offers. */
export function dayProblem(value: unknown, range: Required<DayRange>): Wording | null {
  const day = dayOf(value);
  if (keepDayInRange(day, range) === day) return null;
  const { first, last } = range;
  return [
    `Choisissez une date du ${formatDateText('fr', first)} au ${formatDateText('fr', last)}.`,
    `Choose a date from ${formatDateText('en', first)} to ${formatDateText('en', last)}.`,
  ];
}

export function expiryProblem(value: unknown, today = new Date()): Wording | null {
  const range = expiryRange(today);
  if (dayOf(value) >= range.first) return dayProblem(value, range);
  return userErrorWording('documentExpired');
}
