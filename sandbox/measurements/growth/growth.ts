/*
 * Answers a growth chart: the points of one child, their z-scores and the curves to draw behind
 * them. Measurements are first reduced to one value a day, then joined with the length of that day
 * where the indicator needs it, and at last placed in the reference. A preterm child gets a second
 * z-score by corrected age. The points have to stay in order of time, since each is compared with
 * the last one that had a z-score.
 */
import { createHash } from 'node:crypto';
import { correctedUntil, dueAfter, fullTerm } from '../../../contract/maternity/pregnancies';
import type {
  GrowthChartAnswer,
  GrowthIndicator,
  GrowthPoint,
  GrowthProcedures,
} from '../../../contract/measurements/growth';
import {
  convertMeasurement,
  type MeasurementTypeCode,
  unitOf,
} from '../../../contract/measurements/measurement_types';
import { addYears, daysBetween } from '../../engine/days';
import type { Implementation } from '../../engine/implementation';
import type { World } from '../../engine/world';
import { hoursAheadFor } from '../../geo/local_time';
import { countsForPlans } from '../alerts';
import { mustSeeMonitoring } from '../monitoring';
import { curvesOf, percentileOf, zScore } from './reference';
import values from './reference.json' with { type: 'json' };

const units: Record<GrowthIndicator, string> = {
  WFA: 'kg',
  LHFA: 'cm',
  HCFA: 'cm',
  BFA: 'kg/m²',
  WFL: 'kg',
  WFH: 'kg',
};

/**
 * The commit is a fingerprint of the reference values, so it changes as soon as one of them does.
 */
const sources = [
  {
    title: "Normes OMS de croissance de l'enfant",
    version: '2006',
    origin: 'Organisation mondiale de la Santé',
    commit: createHash('sha256').update(JSON.stringify(values)).digest('hex').slice(0, 12),
  },
];

interface Taken {
  at: string;
  day: string;
  value: number;
}

/** The last value of each day, in the unit of the reference, and what was measured at birth. */
function takenOf({ tables, clock }: World, patientId: string, type: MeasurementTypeCode): Map<string, Taken> {
  // A map keeps the place of a key that is set again. With birth first and the readings sorted by
  // time, the days come out in order, and a later reading of a day replaces the earlier one.
  const byDay = new Map<string, Taken>();
  const { dateOfBirth } = tables.patients.mustGet(patientId);
  const birth = tables.birthRecords.get(patientId);
  const grams = birth?.weightG ?? null;
  const atBirth: Partial<Record<MeasurementTypeCode, number | null>> = {
    BODY_WEIGHT: grams === null ? null : grams / 1000,
    HEIGHT: birth?.lengthCm,
    HEAD_CIRCUMFERENCE: birth?.headCircumferenceCm,
  };
  const value = atBirth[type];
  // A missing value or a zero gives no point. The record has no hour here, so noon UTC is taken.
  if (value) byDay.set(dateOfBirth, { at: `${dateOfBirth}T12:00:00.000Z`, day: dateOfBirth, value });
  const readings = tables.measurements
    .where((reading) => reading.patientId === patientId && reading.type === type && countsForPlans(reading))
    .sort((one, other) => one.measuredAt.localeCompare(other.measuredAt));
  for (const { measuredAt: at, value, unit } of readings) {
    const day = clock.dayOf(at, hoursAheadFor(tables, patientId));
    byDay.set(day, { at, day, value: convertMeasurement(type, value, unit, unitOf(type)) });
  }
  return byDay;
}

interface Placed extends Taken {
  /** The length or height of the same day. */
  length: number | null;
}

/**
 * Weight for length and the body mass index need both measurements on one day; a weight without a
 * length that day is left out.
 */
function placedOf(world: World, patientId: string, indicator: GrowthIndicator): Placed[] {
  const all = (type: MeasurementTypeCode) => [...takenOf(world, patientId, type).values()];
  const alone = (taken: Taken[]) => taken.map((each) => ({ ...each, length: null }));
  if (indicator === 'WFA') return alone(all('BODY_WEIGHT'));
  if (indicator === 'LHFA') return alone(all('HEIGHT'));
  if (indicator === 'HCFA') return alone(all('HEAD_CIRCUMFERENCE'));
  const lengths = takenOf(world, patientId, 'HEIGHT');
  return all('BODY_WEIGHT').flatMap((weight) => {
    const length = lengths.get(weight.day)?.value;
    if (!length) return [];
    // Centimetres become metres first: 5.2 kg at 69 cm is 5.2 / 0.69², about 10.92.
    const bmi = weight.value / (length / 100) ** 2;
    return { ...weight, length, value: indicator === 'BFA' ? bmi : weight.value };
  });
}

const rounded = (value: number | null, decimals: number): number | null =>
  value === null ? null : Number(value.toFixed(decimals));

/** The weight for the length of a child under two, lying, and for the height of an older one, standing. */
const isOfAge = (indicator: GrowthIndicator, day: string, secondBirthday: string): boolean =>
  indicator === 'WFL' ? day < secondBirthday : indicator !== 'WFH' || day >= secondBirthday;

export const growthProcedures: Implementation<GrowthProcedures> = {
  // The permission is checked before anything about the patient is read.
  growth_chart({ p_patient: patientId, p_indicator: indicator }, caller, tables, world): GrowthChartAnswer {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    const { sex, dateOfBirth } = tables.patients.mustGet(patientId);
    const gestation = tables.birthRecords.get(patientId)?.gestationalAgeDays ?? null;
    const preterm = gestation !== null && gestation < fullTerm;
    const isByLength = indicator === 'WFL' || indicator === 'WFH';
    const answer = {
      x_unit: isByLength ? 'CM' : 'DAYS',
      unit: units[indicator],
      preterm,
      date_of_birth: dateOfBirth,
    } as const;
    // The reference has one table for each of these two sexes, so without one of them there is
    // nothing to compare with.
    if (sex !== 'MALE' && sex !== 'FEMALE') {
      return { ...answer, available: false, points: null, curves: null, sources: null };
    }
    const points: GrowthPoint[] = [];
    // The last point that had a z-score, which may be older than the point just before.
    let before: GrowthPoint | undefined;
    for (const { at, day, value, length } of placedOf(world, patientId, indicator)) {
      if (!isOfAge(indicator, day, addYears(dateOfBirth, 2))) continue;
      const age = daysBetween(dateOfBirth, day);
      // The days missing until the due date are taken off: born 29 days early, a child of 100 days
      // counts as 71. From correctedUntil on, and for children born at term, there is no corrected
      // age.
      const corrected = preterm && age < correctedUntil ? age - (dueAfter - gestation) : null;
      const x = isByLength && length !== null ? length : age;
      // The standards begin with a birth at term.
      const isBeforeTerm = !isByLength && corrected !== null && corrected < 0;
      // Before the due date both z-scores stay null, though the age since birth would have a row.
      // The value itself is still shown, with a corrected age of 0.
      const z = isBeforeTerm ? null : rounded(zScore(indicator, sex, x, value), 2);
      const zCorrected =
        corrected === null || isBeforeTerm || isByLength
          ? null
          : rounded(zScore(indicator, sex, corrected, value), 2);
      const point: GrowthPoint = {
        at,
        age_days: age,
        x,
        value: rounded(value, 2),
        z,
        percentile: z === null ? null : rounded(percentileOf(z), 1),
        z_corrected: zCorrected,
        corrected_age_days: corrected === null ? null : Math.max(0, corrected),
        trajectory_change: before !== undefined && hasChanged(before, z, zCorrected),
      };
      points.push(point);
      // Points without a z-score are passed over, so that they don't interrupt the comparison.
      if (z !== null) before = point;
    }
    return { ...answer, available: true, points, curves: curvesOf(indicator, sex), sources };
  },
};

/** Whether a child has left her way by a whole standard deviation; preterm ones are compared by their corrected age. */
function hasChanged(before: GrowthPoint, z: number | null, corrected: number | null): boolean {
  // Corrected is compared with corrected, or else plain with plain, since a mix would show a jump
  // that comes from the change of age alone. From -0.4 to -1.5 is 1.1, a change; the direction
  // doesn't matter.
  const [from, to] =
    before.z_corrected !== null && corrected !== null ? [before.z_corrected, corrected] : [before.z, z];
  return from !== null && to !== null && Math.abs(to - from) >= 1;
}
