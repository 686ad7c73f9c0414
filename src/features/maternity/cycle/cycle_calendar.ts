import { type CycleReport, usualCycle } from '../../../../contract/maternity/cycle';
import { daysBetween } from '../../../core/text/ages';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';

/** How many cycles ahead the calendar looks. */
const cyclesAhead = 6;

/** Whether a day lies in an expected span, or in the same one of a later cycle. */
export function inProjectedWindow(
  day: Date,
  start: string | null,
  end: string | null,
  cycle: number | null,
): boolean {
  const [first, last] = [parseDateText(start), parseDateText(end)];
  if (!first || !last) return false;
  const length = Math.round(cycle ?? usualCycle);
  const [sinceFirst, sinceLast] = [daysBetween(first, day), daysBetween(last, day)];
  return Array.from({ length: cyclesAhead }, (_, later) => later * length).some(
    (later) => sinceFirst >= later && sinceLast <= later,
  );
}

export interface CycleDay {
  /** "2027-01-31". */
  day: string;
  date: Date;
  isToday: boolean;
  isFuture: boolean;
  isLogged: boolean;
  isExpected: boolean;
  isFertile: boolean;
  isOvulation: boolean;
}

export const loggedDays = (report: CycleReport): ReadonlySet<string> =>
  new Set(report.days?.map(({ day }) => day.slice(0, 10)));

/** What the calendar shows on a day: what is known before what is only expected. */
export function cycleDay(
  report: CycleReport,
  date: Date,
  today: Date,
  logged = loggedDays(report),
): CycleDay {
  const day = formatIsoDate(date);
  const isLogged = logged.has(day);
  const isIn = (start: string | null, end: string | null) =>
    inProjectedWindow(date, start, end, report.avg_cycle);
  return {
    day,
    date,
    isToday: day === formatIsoDate(today),
    isFuture: date > today,
    isLogged,
    isExpected: !isLogged && date > today && isIn(report.next_start, report.next_end),
    isFertile: !isLogged && isIn(report.fertile_start, report.fertile_end),
    isOvulation: isIn(report.ovulation, report.ovulation),
  };
}

/** The days of a month, with as many empty places before them as its first week needs from Monday on. */
export function monthGrid(month: Date): { before: number; days: Date[] } {
  const [year, index] = [month.getFullYear(), month.getMonth()];
  const count = new Date(year, index + 1, 0).getDate();
  return {
    before: (month.getDay() + 6) % 7,
    days: Array.from({ length: count }, (_, day) => new Date(year, index, day + 1)),
  };
}
