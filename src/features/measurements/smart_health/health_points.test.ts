import { expect, test } from 'vitest';
import type { HealthPoint } from '../../../core/platform/health_store';
import { healthEntries, healthPointKey, stepsEntry } from './health_points';

const start = new Date('2027-01-30T07:30:00.250Z');
const point = (
  type: HealthPoint['type'],
  value: number | null,
  more: Partial<HealthPoint> = {},
): HealthPoint => ({
  id: `${type} 1`,
  type,
  value,
  start,
  sourceName: 'Montre',
  sourceId: 'watch',
  ...more,
});

test.each([
  [point('HEART_RATE', 71.6), 'HEART_RATE', 72, 'bpm'],
  [point('BLOOD_OXYGEN', 0.97), 'SPO2', 97, '%'],
  [point('BLOOD_OXYGEN', 96.4), 'SPO2', 96, '%'],
  [point('HEIGHT', 1.72), 'HEIGHT', 172, 'cm'],
  [point('BODY_TEMPERATURE', 36.66), 'BODY_TEMPERATURE', 36.7, '°C'],
  [point('WEIGHT', 70.04), 'BODY_WEIGHT', 70, 'kg'],
])('%o is a reading', async (stored, type, value, unit) => {
  const [entry] = await healthEntries('anna', [stored]);
  expect(entry).toMatchObject({ type, value, unit, measured_at: start.toISOString(), quality: 'UNKNOWN' });
  expect(entry?.context).toEqual({ method: 'HEALTH_CONNECT', import_origin: 'Health Connect · Montre' });
});

test('two numbers of the same moment are one pressure, and one alone is none', async () => {
  const upper = point('BLOOD_PRESSURE_SYSTOLIC', 121);
  const lower = point('BLOOD_PRESSURE_DIASTOLIC', 79);
  expect(await healthEntries('anna', [lower, upper])).toMatchObject([{ value: 121, value_secondary: 79 }]);
  const later = new Date(start.getTime() + 1);
  expect(await healthEntries('anna', [{ ...lower, start: later }, upper])).toEqual([]);
  expect(await healthEntries('anna', [point('STEPS', 12), point('HEART_RATE', null)])).toEqual([]);
});

test('a value has the same identifier at each import, and another one from another watch', async () => {
  // As any other tool makes it of the same name.
  expect(await healthPointKey(point('WEIGHT', 70, { id: 'a1' }))).toBe(
    'ce8c5bc8-cf42-5f99-9aa1-2be1d3e21ad6',
  );
  const unnamed = point('WEIGHT', 70, { id: '' });
  expect(await healthPointKey(unnamed)).toBe(await healthPointKey({ ...unnamed }));
  expect(await healthPointKey(unnamed)).not.toBe(await healthPointKey({ ...unnamed, sourceId: 'scale' }));
});

test("a day's steps stand at noon, and today's not in the future", async () => {
  const day = new Date(2027, 0, 30);
  const at = (...time: [number, number]) => new Date(2027, 0, ...time);
  const entry = await stepsEntry('anna', day, 4100, at(31, 9));
  expect(entry.measured_at).toBe(at(30, 12).toISOString());
  const early = await stepsEntry('anna', day, 900, at(30, 9));
  expect(early.measured_at).toBe(at(30, 9).toISOString());
  expect(early.client_id).not.toBe(entry.client_id);
  expect((await stepsEntry('anna', day, 900, at(30, 10))).client_id).toBe(early.client_id);
});
