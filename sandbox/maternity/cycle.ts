import type {
  CycleFlag,
  CycleFlagRow,
  CycleProcedures,
  CycleRecommendation,
  CycleReport,
} from '../../contract/maternity/cycle';
import { addMonths, daysBetween, isDay } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { ownRecord } from '../permissions/own_record';
import { expectationOf, type Period, periodsOf } from './periods';

/** What the international classification of uterine bleeding calls normal, in days. */
const shortestCycle = 24;
const longestCycle = 38;
const longestPeriod = 8;
const longestPause = 90;
/** Between the shortest and the longest cycle; the years in the middle are steadier than those before and after. */
const mostVariation = (age: number): number => (age >= 26 && age <= 41 ? 7 : 9);
/** Hardly anybody bleeds heavily on more days of one period. */
const mostHeavyDays = 2;

const heavyDaysOf = ({ days }: Period): number => days.filter(({ flow }) => flow === 'HEAVY').length;

interface Known {
  chosen: readonly Period[];
  latest: Period | undefined;
  nextStart: string | null;
  today: string;
  age: number;
}

function flagsOf({ chosen, latest, nextStart, today, age }: Known): CycleFlagRow[] {
  const cycles = chosen.flatMap(({ cycle }) => cycle ?? []);
  const [shortest, longest] = [Math.min(...cycles), Math.max(...cycles)];
  const pause = latest ? daysBetween(latest.end, today) : 0;
  const delay = nextStart ? daysBetween(nextStart, today) : 0;
  const longestLength = Math.max(0, ...chosen.map(({ length }) => length));
  const heavyDays = Math.max(0, ...chosen.map(heavyDaysOf));
  const flags: [code: CycleFlag, isRaised: boolean, value: number, limit: number][] = [
    ['SHORT_CYCLE', shortest < shortestCycle, shortest, shortestCycle],
    ['LONG_CYCLE', longest > longestCycle, longest, longestCycle],
    ['IRREGULAR', longest - shortest > mostVariation(age), longest - shortest, mostVariation(age)],
    ['LONG_PERIOD', longestLength > longestPeriod, longestLength, longestPeriod],
    ['HEAVY_FLOW', heavyDays > mostHeavyDays, heavyDays, mostHeavyDays],
    ['NO_PERIOD', pause > longestPause, pause, longestPause],
    ['LATE', pause <= longestPause && delay > 0, delay, 0],
  ];
  return flags.flatMap(([code, isRaised, value, limit]) => (isRaised ? { code, value, limit } : []));
}

function recommendationsFor(
  flags: readonly CycleFlagRow[],
  cycles: number,
  hasPeriod: boolean,
): CycleRecommendation[] {
  const has = (...codes: CycleFlag[]) => flags.some(({ code }) => codes.includes(code));
  const all: Record<CycleRecommendation, boolean> = {
    // With one cycle the estimates rest on it alone.
    recoStartLogging: !hasPeriod || cycles === 1,
    recoMoreData: hasPeriod && cycles === 0,
    recoRegular: cycles > 1 && flags.length === 0,
    // A late period alone is no sign of an illness.
    recoSeeDoctor: flags.some(({ code }) => code !== 'LATE'),
    recoPregnancyTest: has('LATE', 'NO_PERIOD'),
    recoAnemia: has('LONG_PERIOD', 'HEAVY_FLOW'),
    recoNotContraception: hasPeriod,
  };
  return (Object.keys(all) as CycleRecommendation[]).filter((key) => all[key]);
}

/** What a woman's logged days tell about the last months, and what can be expected. */
export function cycleReportOf({ tables, clock }: World, patientId: string, months: number): CycleReport {
  const logged = tables.menstrualDays.where((each) => each.patientId === patientId);
  const today = clock.today({}, hoursAheadFor(tables, patientId));
  const all = periodsOf(logged);
  const latest = all.at(-1);
  const chosen = all.filter(({ start }) => start >= addMonths(today, -months));
  const cycles = chosen.flatMap(({ cycle }) => cycle ?? []);
  const expected = expectationOf(latest, chosen, today);
  const age = clock.ageOf(tables.patients.mustGet(patientId).dateOfBirth);
  const flags = flagsOf({ chosen, latest, nextStart: expected.next_start, today, age });
  return {
    days: logged.map(({ day }) => ({ day })),
    ...expected,
    shortest: cycles.length > 0 ? Math.min(...cycles) : null,
    longest: cycles.length > 0 ? Math.max(...cycles) : null,
    periods: chosen.map(({ days: _days, ...period }) => period),
    flags,
    recommendations: recommendationsFor(flags, cycles.length, latest !== undefined),
  };
}

export const cycleProcedures: Implementation<CycleProcedures> = {
  cycle_report: ({ p_months }, caller, tables, world) =>
    cycleReportOf(world, ownRecord(caller, tables).id, p_months),

  set_menstrual_day({ p_day: day, p_on, p_flow, p_pain: isPainful }, caller, tables, { clock }) {
    const { id: patientId, dateOfBirth } = ownRecord(caller, tables);
    if (!isDay(day) || day > clock.latestToday() || day < dateOfBirth)
      throw new Refusal('MEASURED_AT_OUT_OF_RANGE');
    const known = tables.menstrualDays.find((each) => each.patientId === patientId && each.day === day);
    if (!p_on) {
      if (known) tables.menstrualDays.remove(known.id);
      return null;
    }
    const entry = { flow: p_flow ?? 'MEDIUM', isPainful };
    if (known) tables.menstrualDays.update(known.id, entry);
    else tables.menstrualDays.insert({ patientId, day, ...entry });
    return null;
  },
};
