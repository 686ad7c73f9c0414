import { firstWorkingYear } from '../../../../contract/dossier/professional';
import { dayOf } from '../../../core/form/day_answer';
import { unfinishedDay } from '../../../core/form/form_problems';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import type { Wording } from '../../../core/text/wording';
import { type DayRange, dayProblem } from '../../../core/ui/fields/date_range';

/** The years in which somebody who works today can have begun or finished, the latest first. */
export const workingYears = (today = localNow()): string[] =>
  Array.from({ length: today.getFullYear() - firstWorkingYear + 1 }, (_, ago) =>
    String(today.getFullYear() - ago),
  );

export const workingDays = (today: Date): Required<DayRange> => ({
  first: `${firstWorkingYear}-01-01`,
  last: formatIsoDate(today),
});

/** What is wrong with the day on which somebody says that she began; it can have been typed, or only been begun. */
export function practiceStartProblem(day: string | null, today = localNow()): Wording | null {
  if (day == null) return null;
  return dayOf(day) ? dayProblem(day, workingDays(today)) : unfinishedDay;
}

export interface Experience {
  years: number;
  /** Only the year is known. */
  estimated: boolean;
}

/** For how long somebody has practised who began on a day, or in a year of which no more is known. */
export function experienceSince(
  day: string | null,
  year: number | null,
  today = localNow(),
): Experience | null {
  const start = parseDateText(day);
  if (start) {
    const isBeforeAnniversary = formatIsoDate(today).slice(5) < formatIsoDate(start).slice(5);
    return {
      years: today.getFullYear() - start.getFullYear() - (isBeforeAnniversary ? 1 : 0),
      estimated: false,
    };
  }
  return year == null ? null : { years: today.getFullYear() - year, estimated: true };
}
