import { formatDateText, formatIsoDate } from '../../text/dates';
import type { Wording } from '../../text/wording';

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

/** Says which days can be chosen when this one can't. */
export function dayProblem(day: string, range: DayRange): Wording | null {
  if (keepDayInRange(day, range) === day) return null;
  const first = range.first ?? day;
  if (range.last === undefined) {
    return [
      `Choisissez une date à partir du ${formatDateText('fr', first)}.`,
      `Choose a date from ${formatDateText('en', first)} on.`,
    ];
  }
  const { last } = range;
  if (range.first === undefined) {
    return [
      `Choisissez une date jusqu'au ${formatDateText('fr', last)}.`,
      `Choose a date until ${formatDateText('en', last)}.`,
    ];
  }
  return [
    `Choisissez une date du ${formatDateText('fr', first)} au ${formatDateText('fr', last)}.`,
    `Choose a date from ${formatDateText('en', first)} to ${formatDateText('en', last)}.`,
  ];
}
