import type { OncologyTreatmentRow, TreatmentPlanRow } from '../oncology/record';
import {
  afterBirth,
  afterTreatment,
  anything,
  growthReference,
  type Limits,
  limitsByAge,
  limitsIn,
  notReadTwice,
  type Situation,
  secondReadingTooHigh,
  weakeningTreatments,
} from './limits';
import { convertMeasurement, isMeasurementType, isWithin, type Span, unitOf } from './measurement_types';

/** Whose reading is judged. */
export interface JudgedPatient {
  /** Her birthday. Without one she is taken for a grown-up. */
  bornOn: string | null;
  situations?: readonly Situation[];
}

export interface JudgedReading {
  type: string;
  value: number;
  /** The diastolic pressure. */
  value_secondary?: number | null;
  unit: string;
  /** An instant. */
  measured_at: string;
}

/**
 * How soon somebody who knows medicine sees the patient: now, on the same day, in the next days, or only if another
 * reading isn't better.
 */
export type Urgency = 'NOW' | 'TODAY' | 'SOON' | 'AGAIN';

export interface Judgement {
  urgency: Urgency;
  /** For each number of the reading: above 0 by how much it is too high, below 0 by how much too low. */
  offBy: readonly number[];
}

const day = 86_400_000;
const monthLength = 30.4375 * day;

/** The value, and of a pressure the diastolic one where it was heard. */
export const numbersIn = ({ value, value_secondary: second }: JudgedReading): number[] =>
  typeof second === 'number' ? [value, second] : [value];

const narrower = ([low, high]: Span, [otherLow, otherHigh]: Span): Span => [
  Math.max(low, otherLow),
  Math.min(high, otherHigh),
];

const grownUp = 1200;

const monthsOld = (bornOn: string | null, at: string): number =>
  bornOn == null ? grownUp : (Date.parse(at) - Date.parse(bornOn)) / monthLength;

/** Where each number of a reading may lie, in the unit in which it was read. */
export function limitsOf(reading: JudgedReading, patient: JudgedPatient): Required<Limits>[] {
  const { type, unit, measured_at: at } = reading;
  if (!isMeasurementType(type)) return [];
  const months = monthsOld(patient.bornOn, at);
  const all = (patient.situations ?? []).map((situation) => limitsIn[situation][type]);
  const inUnit = ([low, high]: Span): Span => [
    convertMeasurement(type, low, unitOf(type), unit),
    convertMeasurement(type, high, unitOf(type), unit),
  ];
  return numbersIn(reading).map((_, index) => {
    const ofAge = limitsByAge[type]?.[index]?.find(({ underMonths }) => months < underMonths);
    const { usual, safe } = ofAge ?? { usual: anything, safe: anything };
    const limits = all.flatMap((each) => each?.[index] ?? []);
    return {
      usual: inUnit(limits.map((each) => each.usual).reduce(narrower, usual)),
      calm: inUnit(limits.map((each) => each.calm ?? each.safe).reduce(narrower, safe)),
      safe: inUnit(limits.map((each) => each.safe).reduce(narrower, safe)),
    };
  });
}

/** 0 within the span, negative below it. */
export const offBy = (value: number, [lowest, highest]: Span): number =>
  value < lowest ? value - lowest : Math.max(value - highest, 0);

/** What was measured so long before still says how a new reading is to be taken. */
const sameEpisode = day;

/** What a reading says by itself. */
function judgeAlone(reading: JudgedReading, patient: JudgedPatient): Judgement | null {
  const limits = limitsOf(reading, patient);
  const offFrom = (range: keyof Limits) =>
    numbersIn(reading).map((number, index) => offBy(number, limits[index]?.[range] ?? anything));
  const urgencies = { safe: 'NOW', calm: 'TODAY', usual: 'AGAIN' } as const;
  for (const range of ['safe', 'calm', 'usual'] as const) {
    const off = offFrom(range);
    if (off.some(Boolean)) return { urgency: urgencies[range], offBy: off };
  }
  return null;
}

/**
 * What a reading says about a patient, on her phone as well as for those who care for her; null where it is as usual.
 * What else was measured of the same kind tells whether it is the second one that is unusual.
 */
export function judge(
  reading: JudgedReading,
  patient: JudgedPatient,
  others: readonly JudgedReading[] = [],
): Judgement | null {
  const judgement = judgeAlone(reading, patient);
  if (judgement?.urgency !== 'AGAIN') return judgement;
  const { type, measured_at: at } = reading;
  const before = others.flatMap((other) => {
    const since = Date.parse(at) - Date.parse(other.measured_at);
    return since > 0 && since <= sameEpisode ? (judgeAlone(other, patient)?.urgency ?? []) : [];
  });
  if (before.length === 0 && !notReadTwice.some((each) => each === type)) return judgement;
  const sameDay = isMeasurementType(type) ? secondReadingTooHigh[type] : undefined;
  const isStillTooHigh =
    before.length > 0 &&
    sameDay !== undefined &&
    monthsOld(patient.bornOn, at) < sameDay.underMonths &&
    judgement.offBy.some((by) => by > 0);
  return { ...judgement, urgency: isStillTooHigh || before.includes('NOW') ? 'TODAY' : 'SOON' };
}

/** A fever that a treatment's weakened defences have let in: it can't wait, however well somebody feels. */
export function isFeverInTreatment(reading: JudgedReading, patient: JudgedPatient): boolean {
  if (reading.type !== 'BODY_TEMPERATURE' || !patient.situations?.includes('cancerTreatment')) return false;
  const { urgency, offBy } = judgeAlone(reading, patient) ?? {};
  return urgency === 'NOW' && offBy?.some((by) => by > 0) === true;
}

/** Whether hardly any child of that age has such a value: it may have been mistyped, or be another child's. */
export function isFarFromReference(
  { type, value, measured_at }: JudgedReading,
  bornOn: string | null,
): boolean {
  const byAge = isMeasurementType(type) ? growthReference[type] : undefined;
  const months = monthsOld(bornOn, measured_at);
  const [, lowest, highest] = byAge?.find(([underMonths]) => months < underMonths) ?? [];
  return lowest !== undefined && highest !== undefined && !isWithin(value, [lowest, highest]);
}

interface KnownPregnancy {
  /** "ONGOING", "DELIVERED", or how else it has ended. */
  status: string | null;
  deliveredAt: string | null;
}

type KnownTreatment = Pick<TreatmentPlanRow, 'modality' | 'status' | 'start_on' | 'end_on'> & {
  sessions: readonly { scheduled_at: string; status: string }[] | null;
};

/**
 * Whether a treatment weakens the defences at that time. One that lists no session, or only such as were cancelled or
 * missed, lasts from its first to its last day.
 */
function isWeakening({ modality, status, start_on, end_on, sessions }: KnownTreatment, at: number): boolean {
  if (!weakeningTreatments.includes(modality)) return false;
  const isStopped = status === 'STOPPED';
  const timesOf = (isMeant: (status: string, time: number) => boolean) =>
    (sessions ?? [])
      .map((session) => ({ ...session, time: Date.parse(session.scheduled_at) }))
      .flatMap(({ status, time }) => (isMeant(status, time) ? time : []));
  // One that has passed was given, also where nobody has marked it; a stopped treatment has none to come.
  const given = timesOf(
    (status, time) => status === 'DONE' || (status === 'SCHEDULED' && (!isStopped || time <= at)),
  );
  // What was still to come says how long a stopped one has gone on only where no session does.
  const planned =
    isStopped && given.length > 0
      ? []
      : [
          ...(end_on ? [Date.parse(end_on)] : []),
          ...timesOf((status) => isStopped && status === 'CANCELLED'),
        ];
  // A plan that nobody has marked as begun counts from its first day on, where it has one.
  const isOpen = status === 'ACTIVE' || status === 'PLANNED';
  const unknown = status === 'PLANNED' ? Number.POSITIVE_INFINITY : Number.NEGATIVE_INFINITY;
  const begun = start_on ? Date.parse(start_on) : unknown;
  const known = [...given, ...planned];
  const last = known.length > 0 ? Math.max(...known) : isOpen ? Number.POSITIVE_INFINITY : begun;
  return Math.min(begun, ...given) <= at && at <= last + afterTreatment * day;
}

/** What of a patient's record makes her values dangerous at a time. */
export function situationsAt(
  instant: string,
  pregnancies: readonly KnownPregnancy[],
  treatments: readonly KnownTreatment[],
): Situation[] {
  const at = Date.parse(instant);
  const isPregnant = pregnancies.some(({ status, deliveredAt }) =>
    deliveredAt == null ? status === 'ONGOING' : at <= Date.parse(deliveredAt) + afterBirth * day,
  );
  const isWeakened = treatments.some((treatment) => isWeakening(treatment, at));
  return [
    ...(isPregnant ? (['pregnancy'] as const) : []),
    ...(isWeakened ? (['cancerTreatment'] as const) : []),
  ];
}

/** Whether a side effect is one that can't wait during such a treatment, however weak: a fever, or shivering. */
export const isSignOfFever = ({ fr }: { fr: string }): boolean => /fièvre|frisson/i.test(fr);

/** Whether somebody has told her team of a fever within a day, without having measured it. */
export function hasToldFever({ side_effects, effect_fields }: OncologyTreatmentRow, now: Date): boolean {
  const signs = (effect_fields ?? []).filter(isSignOfFever).map(({ field }) => field);
  return (side_effects ?? []).some(
    ({ effects, reported_at }) =>
      now.getTime() - Date.parse(reported_at) < day && signs.some((sign) => (effects?.[sign] ?? 0) > 0),
  );
}
