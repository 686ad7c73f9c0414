import { formatIsoDate } from '../../text/dates';

/** The first and the last calendar day ("2027-01-31") that can be chosen; such days compare as texts. */
export interface DayRange {
  first?: string;
  last?: string;
}

export function keepDayInRange(day: string, { first, last }: DayRange): string {
  if (first !== undefined && day < first) return first;
  if (last !== undefined && day > last) return last;
  return day;
}

/** From the start of last year to the start of the year after next. */
export const daysAround = (now: Date): Required<DayRange> => ({
  first: formatIsoDate(new Date(now.getFullYear() - 1, 0, 1)),
  last: formatIsoDate(new Date(now.getFullYear() + 2, 0, 1)),
});
