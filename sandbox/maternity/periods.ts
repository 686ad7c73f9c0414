import { type PeriodRow, usualCycle } from '../../contract/maternity/cycle';
import { addDays, daysBetween } from '../engine/days';
import type { MenstrualDay } from './tables';

export interface Period extends PeriodRow {
  days: MenstrualDay[];
}

/** A day that was forgotten doesn't make two periods of one. */
const longestGap = 2;

/** The periods that logged days make, the oldest first. */
export function periodsOf(days: readonly MenstrualDay[]): Period[] {
  const groups: MenstrualDay[][] = [];
  let before: MenstrualDay | undefined;
  for (const each of [...days].sort((one, other) => one.day.localeCompare(other.day))) {
    if (before && daysBetween(before.day, each.day) <= longestGap) groups.at(-1)?.push(each);
    else groups.push([each]);
    before = each;
  }
  const starts = groups.map(([first]) => first?.day ?? '');
  return groups.map((group, index) => {
    const [start = '', next] = starts.slice(index);
    const end = group.at(-1)?.day ?? start;
    return {
      start,
      end,
      length: daysBetween(start, end) + 1,
      cycle: next ? daysBetween(start, next) : null,
      days: group,
    };
  });
}

const usualPeriod = 5;
/** Before the next period; it varies less than what comes before it. */
const afterOvulation = 14;
/** How long before and after her ovulation a woman can become pregnant. */
const fertileBefore = 5;
const fertileAfter = 1;

const average = (lengths: readonly number[]): number | null =>
  lengths.length > 0 ? Math.round(lengths.reduce((sum, length) => sum + length, 0) / lengths.length) : null;

/** What can be expected after the latest period, from how long those of the chosen months took. */
export function expectationOf(latest: Period | undefined, chosen: readonly Period[], today: string) {
  const avg_cycle = average(chosen.flatMap(({ cycle }) => cycle ?? []));
  // One that may go on tomorrow would make the average too short.
  const ended = chosen.filter(({ end }) => daysBetween(end, today) >= longestGap);
  const avg_period = average(ended.map(({ length }) => length));
  const known = { avg_cycle, avg_period };
  const nothing = {
    next_start: null,
    next_end: null,
    fertile_start: null,
    fertile_end: null,
    ovulation: null,
  };
  if (!latest) return { ...known, ...nothing };
  const cycle = avg_cycle ?? usualCycle;
  const next_start = addDays(latest.start, cycle);
  const next = { next_start, next_end: addDays(next_start, (avg_period ?? usualPeriod) - 1) };
  // Once she is late, nobody can tell when she is fertile.
  if (next_start < today) return { ...known, ...nothing, ...next };
  const thisTime = addDays(next_start, -afterOvulation);
  const isOver = addDays(thisTime, fertileAfter) < today;
  const ovulation = isOver ? addDays(thisTime, cycle) : thisTime;
  return {
    ...known,
    ...next,
    fertile_start: addDays(ovulation, -fertileBefore),
    fertile_end: addDays(ovulation, fertileAfter),
    ovulation,
  };
}
