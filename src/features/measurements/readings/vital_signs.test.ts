import { expect, test } from 'vitest';
import { placeTrend, trendSeriesOf, trendSlots } from '../charts/trend_series';
import { type MeasurementRow, measurementValueText } from './measurements';
import { vitalSignsOf } from './vital_signs';

const reading = (type: string, more: Partial<MeasurementRow> = {}): MeasurementRow => ({
  id: type,
  type,
  value: 72,
  secondaryValue: null,
  unit: 'bpm',
  measuredAt: new Date(0),
  source: 'MANUAL_ENTRY',
  status: 'ACTIVE',
  eye: null,
  isTimeLost: false,
  ...more,
});

test('six types are shown, those that matter most first, without what was entered in error', () => {
  const types = ['STEPS', 'HEIGHT', 'BODY_WEIGHT', 'SPO2', 'PAIN_SCORE', 'HEART_RATE', 'BLOOD_PRESSURE'];
  const wrong = reading('BODY_TEMPERATURE', { status: 'ENTERED_IN_ERROR' });
  const newest = reading('SPO2', { value: 97 });
  const signs = vitalSignsOf([wrong, newest, ...types.map((type) => reading(type))]);
  expect(signs.map(({ type }) => type)).toEqual([
    'BLOOD_PRESSURE',
    'HEART_RATE',
    'SPO2',
    'BODY_WEIGHT',
    'STEPS',
    'HEIGHT',
  ]);
  expect(signs[2]?.readings).toEqual([newest, reading('SPO2')]);
});

test.each([
  [{ value: 120, secondaryValue: 80, unit: 'mmHg' }, '120/80 mmHg'],
  [{ value: 70.26, unit: 'kg' }, '70.3 kg'],
  [{ value: 3.248, unit: 'kg' }, '3.25 kg'],
  [{ value: 36, unit: '°C' }, '36 °C'],
  [{ value: 18, unit: 'mmHg', eye: 'RIGHT' }, '18 mmHg · Right eye'],
])('a reading is written as it is read out', (values, text) => {
  expect(measurementValueText((_french, english) => english, reading('ANY', values))).toBe(
    text.replace(' ', '\u00a0'),
  );
});

test('both eyes have a curve of their own, and one eye alone the first', () => {
  const left = reading('INTRAOCULAR_PRESSURE', { eye: 'LEFT', value: 17 });
  const right = reading('INTRAOCULAR_PRESSURE', { eye: 'RIGHT', value: 18 });
  const values = (rows: MeasurementRow[]) =>
    Object.values(trendSeriesOf('INTRAOCULAR_PRESSURE', rows)).map((points) =>
      points.map((point: { value: number }) => point.value),
    );
  expect(values([left, right])).toEqual([[18], [17]]);
  expect(values([left])).toEqual([[17], []]);
});

test('equal values and equal times lie in the middle of the drawing', () => {
  const points = [
    { at: 5, value: 72 },
    { at: 5, value: 72 },
  ];
  expect(placeTrend({ primary: points, secondary: [] })({ at: 5, value: 72 })).toEqual([0.5, 0.5]);
});

test('thousands of readings are drawn as their course, with every extreme', () => {
  const points = Array.from({ length: 5000 }, (_, at) => ({ at, value: at === 1234 ? 77 : 96 + (at % 3) }));
  const slots = trendSlots(points);
  expect(slots).toHaveLength(60);
  expect(slots.map(({ at }) => at)).toEqual(slots.map(({ at }) => at).sort((one, other) => one - other));
  expect(slots.filter(({ lowest }) => lowest === 77)).toHaveLength(1);
  expect(slots.every(({ middle, highest }) => middle === 97 && highest === 98)).toBe(true);
  const few = points.slice(0, 60);
  expect(trendSlots(few).map(({ at, middle }) => ({ at, value: middle }))).toEqual(few);
});
