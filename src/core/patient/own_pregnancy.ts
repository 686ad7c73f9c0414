import type { PregnancySummary } from '../../../contract/maternity/pregnancies';
import { daysBetween } from '../text/ages';
import { parseDateText } from '../text/dates';
import { termSince } from './last_period';
import { beginningOf } from './pregnancy_beginning';

/** A pregnancy of the woman herself that goes on, as far as this phone knows. */
export interface OwnPregnancy {
  /** The first day of her last period; null while nobody knows when it began. */
  began: Date | null;
  /** Null where only this phone counts the weeks. */
  recorded: PregnancySummary | null;
}

/** Two ways to count the same weeks are hardly ever further apart, in days. */
const sameBeginning = 28;

/** Whether a pregnancy that has ended is the one whose weeks a date counts. */
function hasEnded(lastPeriod: Date, pregnancy: PregnancySummary): boolean {
  if (pregnancy.status === 'ONGOING') return false;
  const birth = parseDateText(pregnancy.delivery?.delivered_at);
  if (birth) return birth > lastPeriod;
  const began = beginningOf(pregnancy);
  return began != null && Math.abs(daysBetween(began, lastPeriod)) <= sameBeginning;
}

/** Whoever has given birth elsewhere still has an open record. */
function isLongOver(pregnancy: PregnancySummary, now: Date): boolean {
  const began = beginningOf(pregnancy);
  return began != null && termSince(began, now) == null;
}

export function ownPregnancy(
  lastPeriod: Date | null,
  pregnancies: readonly PregnancySummary[],
  now: Date,
): OwnPregnancy | null {
  const recorded = pregnancies.find((each) => each.status === 'ONGOING' && !isLongOver(each, now));
  if (recorded) return { began: beginningOf(recorded) ?? lastPeriod, recorded };
  const isCounted =
    lastPeriod != null &&
    termSince(lastPeriod, now) != null &&
    !pregnancies.some((each) => hasEnded(lastPeriod, each));
  return isCounted ? { began: lastPeriod, recorded: null } : null;
}

/** A last period may go on for so long, in days. */
const longestPeriod = 10;

/** Whether a day on which she bleeds lies within the pregnancy: then it is no period, and somebody has to see her now. */
export const isBleedingIn = ({ began }: OwnPregnancy, day: Date): boolean =>
  began == null || daysBetween(began, day) > longestPeriod;
