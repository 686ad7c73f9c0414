import { expect, test } from 'vitest';
import { isFarFromReference, type JudgedPatient, judge, situationsAt } from './judgement';
import { fetalHeartRate, type Situation } from './limits';
import { type MeasurementTypeCode, unitOf } from './measurement_types';

const at = '2027-01-31T12:00:00.000Z';
const daysBefore = (days: number) => new Date(Date.parse(at) - days * 86_400_000).toISOString();

/** The last day of each age, and the first of the grown-ups. */
const ages = { newborn: 29, youngInfant: 59, infant: 363, small: 1824, child: 4380, grown: 4386 };

const patientOf = (who: keyof typeof ages | Situation): JudgedPatient =>
  who in ages
    ? { bornOn: daysBefore(ages[who as keyof typeof ages]) }
    : { bornOn: '1995-01-01', situations: [who as Situation] };

const urgencyOf = (
  who: keyof typeof ages | Situation,
  type: MeasurementTypeCode,
  value: number,
  lower: number | null = null,
  unit = unitOf(type),
) => judge({ type, unit, value, value_secondary: lower, measured_at: at }, patientOf(who))?.urgency ?? null;

const open = null;

/**
 * Each line stands for a limit that sends for help at once: the last dangerous value below, the safe ones next to both
 * ends, and the first dangerous one above. Whoever moves a limit on purpose changes it here as well.
 */
test.each<
  [
    keyof typeof ages | Situation,
    MeasurementTypeCode,
    number | null,
    number | null,
    number | null,
    number | null,
  ]
>([
  ['newborn', 'BLOOD_PRESSURE', 59, 60, 110, 111],
  ['infant', 'BLOOD_PRESSURE', 69, 70, 120, 121],
  ['small', 'BLOOD_PRESSURE', 74, 75, 130, 131],
  ['child', 'BLOOD_PRESSURE', 79, 80, 140, 141],
  ['grown', 'BLOOD_PRESSURE', 89, 90, 179, 180],
  ['pregnancy', 'BLOOD_PRESSURE', 89, 90, 159, 160],
  ['newborn', 'HEART_RATE', 89, 90, 190, 191],
  ['infant', 'HEART_RATE', 79, 80, 190, 191],
  ['small', 'HEART_RATE', 64, 65, 170, 171],
  ['child', 'HEART_RATE', 54, 55, 145, 146],
  ['grown', 'HEART_RATE', 39, 40, 130, 131],
  ['youngInfant', 'BODY_TEMPERATURE', 35.4, 35.5, 37.9, 38],
  ['small', 'BODY_TEMPERATURE', 35.4, 35.5, 39.4, 39.5],
  ['grown', 'BODY_TEMPERATURE', 34.9, 35, 39.9, 40],
  ['pregnancy', 'BODY_TEMPERATURE', 34.9, 35, 39.9, 40],
  ['cancerTreatment', 'BODY_TEMPERATURE', 34.9, 35, 37.9, 38],
  ['newborn', 'SPO2', 89, 90, open, open],
  ['grown', 'SPO2', 89, 90, open, open],
  ['newborn', 'BLOOD_GLUCOSE', 2.5, 2.6, 10, 10.1],
  ['grown', 'BLOOD_GLUCOSE', 2.9, 3, 16.6, 16.7],
  ['youngInfant', 'RESPIRATORY_RATE', 19, 20, 59, 60],
  ['infant', 'RESPIRATORY_RATE', 19, 20, 69, 70],
  ['small', 'RESPIRATORY_RATE', 14, 15, 59, 60],
  ['child', 'RESPIRATORY_RATE', 9, 10, 39, 40],
  ['grown', 'RESPIRATORY_RATE', 8, 9, 29, 30],
  ['small', 'MID_UPPER_ARM_CIRCUMFERENCE', 11.4, 11.5, open, open],
  ['youngInfant', 'MID_UPPER_ARM_CIRCUMFERENCE', open, 9, open, open],
  ['grown', 'URINE_OUTPUT', 399, 400, 6000, 6001],
  ['child', 'URINE_OUTPUT', open, 100, open, open],
  ['grown', 'INTRAOCULAR_PRESSURE', 4, 5, 30, 31],
  ['grown', 'GLASGOW_SCORE', 12, 13, open, open],
  ['grown', 'PAIN_SCORE', open, 0, 10, open],
  ['grown', 'BODY_WEIGHT', open, 30, 200, open],
])('%s %s: %s %s … %s %s', (who, type, tooLow, lowest, highest, tooHigh) => {
  const isNow = (value: number | null) => value !== null && urgencyOf(who, type, value) === 'NOW';
  expect([tooLow, lowest, highest, tooHigh].map(isNow)).toEqual([
    tooLow !== open,
    false,
    false,
    tooHigh !== open,
  ]);
});

test.each<[keyof typeof ages | Situation, number, number, number, number, number]>([
  ['newborn', 19, 20, 75, 76, 100],
  ['infant', 24, 25, 85, 86, 110],
  ['small', 29, 30, 90, 91, 120],
  ['child', 34, 35, 95, 96, 130],
  ['grown', 39, 40, 109, 110, 150],
  ['pregnancy', 39, 40, 109, 110, 138],
])('%s, the lower pressure: %s %s … %s %s', (who, tooLow, lowest, highest, tooHigh, upper) => {
  const isNow = (lower: number) => urgencyOf(who, 'BLOOD_PRESSURE', upper, lower) === 'NOW';
  expect([tooLow, lowest, highest, tooHigh].map(isNow)).toEqual([true, false, false, true]);
});

test('the limits hold in the other unit of glucose too', () => {
  const isNow = (value: number) => urgencyOf('grown', 'BLOOD_GLUCOSE', value, null, 'mg/dL') === 'NOW';
  expect([53, 54, 299, 300].map(isNow)).toEqual([true, false, false, true]);
});

test('the heart of an unborn child', () => {
  expect(fetalHeartRate).toEqual({ usual: [110, 160], calm: [110, 160], safe: [100, 180] });
});

/** What stands below the dangerous ones: seen on the same day, in the next days, or only measured again. */
test.each<[string, keyof typeof ages | Situation, MeasurementTypeCode, number, number | null, string | null]>(
  [
    ['usual', 'grown', 'BLOOD_PRESSURE', 139, null, null],
    ['high', 'grown', 'BLOOD_PRESSURE', 140, null, 'AGAIN'],
    ['high again', 'grown', 'BLOOD_PRESSURE', 140, 142, 'SOON'],
    ['high after a dangerous one', 'grown', 'BLOOD_PRESSURE', 178, 190, 'TODAY'],
    ['during a pregnancy', 'pregnancy', 'BLOOD_PRESSURE', 140, null, 'TODAY'],
    ['low during a pregnancy', 'pregnancy', 'BLOOD_PRESSURE', 95, null, 'AGAIN'],
    ['fever during a pregnancy', 'pregnancy', 'BODY_TEMPERATURE', 38, null, 'TODAY'],
    ['a child breathes fast', 'small', 'RESPIRATORY_RATE', 42, null, 'AGAIN'],
    ['and still does', 'small', 'RESPIRATORY_RATE', 41, 42, 'TODAY'],
    ['and no longer', 'small', 'RESPIRATORY_RATE', 39, 42, null],
    ['a grown-up still does', 'grown', 'RESPIRATORY_RATE', 22, 24, 'SOON'],
    ['pain needs no second look', 'grown', 'PAIN_SCORE', 5, null, 'SOON'],
  ],
)('%s', (_what, who, type, value, before, urgency) => {
  const reading = (value: number, measured_at: string) => ({ type, unit: unitOf(type), value, measured_at });
  const others = before === null ? [] : [reading(before, daysBefore(0.01))];
  expect(judge(reading(value, at), patientOf(who), others)?.urgency ?? null).toBe(urgency);
});

const treated = (modality: string, status: string, ...days: number[]) => ({
  modality,
  status,
  start_on: daysBefore(100).slice(0, 10) as string | null,
  end_on: null as string | null,
  sessions: days.map((day) => ({ scheduled_at: daysBefore(day), status: day > 0 ? 'DONE' : 'SCHEDULED' })),
});

test.each<[string, ReturnType<typeof treated>, boolean]>([
  ['between two sessions', treated('CHEMOTHERAPY', 'ACTIVE', 60, -5), true],
  ['where only the next one is listed', treated('CHEMOTHERAPY', 'ACTIVE', -1), true],
  [
    'where the next one was listed and cancelled',
    {
      ...treated('CHEMOTHERAPY', 'ACTIVE'),
      sessions: [{ scheduled_at: daysBefore(-1), status: 'CANCELLED' }],
    },
    true,
  ],
  [
    'before the first of a plan',
    { ...treated('CHEMOTHERAPY', 'PLANNED', -1), start_on: daysBefore(-1).slice(0, 10) },
    false,
  ],
  ['long after the last, in a plan that nobody has closed', treated('CHEMOTHERAPY', 'ACTIVE', 90, 60), false],
  ['six weeks after the last', treated('IMMUNOTHERAPY', 'COMPLETED', 42), true],
  ['and a day later', treated('TARGETED_THERAPY', 'COMPLETED', 43), false],
  [
    'one that was stopped, with sessions that stand there still',
    treated('CHEMOTHERAPY', 'STOPPED', 50, -5),
    false,
  ],
  [
    'one that was stopped after a session that nobody has marked',
    {
      ...treated('CHEMOTHERAPY', 'STOPPED'),
      sessions: [{ scheduled_at: daysBefore(3), status: 'SCHEDULED' }],
    },
    true,
  ],
  [
    'one that was stopped before the only session that is listed',
    {
      ...treated('CHEMOTHERAPY', 'STOPPED'),
      sessions: [{ scheduled_at: daysBefore(-5), status: 'CANCELLED' }],
    },
    true,
  ],
  [
    'one that was stopped long ago, whatever was planned',
    { ...treated('CHEMOTHERAPY', 'STOPPED', 50), end_on: daysBefore(-90).slice(0, 10) },
    false,
  ],
  [
    'until its last day, where the later sessions are not listed',
    { ...treated('CHEMOTHERAPY', 'ACTIVE', 60), end_on: daysBefore(-5).slice(0, 10) },
    true,
  ],
  ['without a first day', { ...treated('CHEMOTHERAPY', 'ACTIVE'), start_on: null }, true],
  ['without sessions', treated('CHEMOTHERAPY', 'ACTIVE'), true],
  ['from the first day of a plan that nobody has marked as begun', treated('CHEMOTHERAPY', 'PLANNED'), true],
  ['planned alone', { ...treated('CHEMOTHERAPY', 'PLANNED'), start_on: daysBefore(-1).slice(0, 10) }, false],
  ['planned without a day', { ...treated('CHEMOTHERAPY', 'PLANNED'), start_on: null }, false],
  ['another treatment', treated('HORMONE_THERAPY', 'ACTIVE', 10), false],
])('a treatment weakens the defences: %s', (_when, plan, holds) => {
  expect(situationsAt(at, [], [plan])).toEqual(holds ? ['cancerTreatment'] : []);
});

test.each<[string, string | null, boolean]>([
  ['ONGOING', null, true],
  ['ENDED', null, false],
  ['DELIVERED', daysBefore(42), true],
  ['DELIVERED', daysBefore(43), false],
])('a pregnancy counts: %s %s', (status, deliveredAt, holds) => {
  expect(situationsAt(at, [{ status, deliveredAt }], [])).toEqual(holds ? ['pregnancy'] : []);
});

test.each<[days: number, type: MeasurementTypeCode, value: number, isFar: boolean]>([
  [200, 'BODY_WEIGHT', 95, true],
  [200, 'BODY_WEIGHT', 9.5, false],
  [200, 'BODY_WEIGHT', 2.9, true],
  [20, 'BODY_WEIGHT', 0.9, false],
  [700, 'HEIGHT', 8.2, true],
  [3000, 'BODY_WEIGHT', 95, false],
])('a child of %s days, %s %s, is asked about: %s', (days, type, value, isFar) => {
  const reading = { type, value, unit: unitOf(type), measured_at: at };
  expect(isFarFromReference(reading, daysBefore(days))).toBe(isFar);
});
