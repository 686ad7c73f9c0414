import { localNow } from '../state/server_clock';
import { formatIsoDate } from './dates';

/** The whole days from one moment to another, as the calendar on the wall counts them: one in spring has 23 hours. */
export function daysBetween(first: Date, last: Date): number {
  const shift = (first.getTimezoneOffset() - last.getTimezoneOffset()) * 60_000;
  return Math.trunc((last.getTime() - first.getTime() + shift) / 86_400_000);
}

/** How many birthdays somebody born on that day has had. */
export function yearsSince(dateOfBirth: string, today = localNow()): number {
  const now = formatIsoDate(today);
  const years = Number(now.slice(0, 4)) - Number(dateOfBirth.slice(0, 4));
  return now.slice(5) < dateOfBirth.slice(5, 10) ? years - 1 : years;
}
