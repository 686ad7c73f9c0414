/*
 * Checks the growth reference by itself against known values, then the whole chart through a
 * running sandbox. That sandbox is shared by the file, and the chart test writes its readings
 * before it reads any chart.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { GrowthIndicator } from '../../../contract/measurements/growth';
import { seedId } from '../../engine/seed_id';
import { type Sandbox, startSandbox } from '../../server';
import { signedInDevice } from '../../test_client';
import { percentileOf, zScore } from './reference';

/** As the printed tables have them, rounded to a tenth. */
test.each([
  ['WFA', 'MALE', 365, 9.6, 0, 50],
  ['WFA', 'FEMALE', 365, 11.5, 2, 97.7],
  ['WFA', 'FEMALE', 365, 6.3, -3, 0.1],
  // Beyond the last line the table goes on in even steps.
  ['WFA', 'FEMALE', 365, 5, -4.8, 0],
  ['LHFA', 'MALE', 365, 71, -2, 2.3],
  ['WFL', 'MALE', 70, 10, 2, 97.7],
] as const)('%s of a %s at %d: %d', (indicator, sex, x, value, z, percentile) => {
  // A null becomes NaN, which fails the comparison below instead of passing for a zero.
  const found = zScore(indicator, sex, x, value) ?? Number.NaN;
  expect(Math.abs(found - z)).toBeLessThan(0.2);
  expect(Math.abs(percentileOf(found) - percentile)).toBeLessThan(2);
});

// One case lies after the last row and one before the first.
test('there is no z-score beyond the reference', () => {
  expect(zScore('WFA', 'MALE', 1827, 20)).toBeNull();
  expect(zScore('WFL', 'MALE', 44, 2)).toBeNull();
});

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const daniella = seedId('patient Daniella');

test('a preterm child is placed by both ages, and weight by length until her second birthday', async () => {
  const doctor = await signedInDevice(sandbox, 'doctor');
  // Both measurements get the same number of days ago, because weight by length needs the two on
  // one day.
  const taken = (type: string, unit: string, value: number, daysAgo: number) => ({
    client_id: crypto.randomUUID(),
    type,
    unit,
    value,
    measured_at: new Date(Date.now() - daysAgo * 86_400_000).toISOString(),
    quality: 'GOOD' as const,
  });
  await doctor.call('record_measurements', {
    p_patient: daniella,
    p_items: [taken('HEIGHT', 'cm', 69, 2), taken('BODY_WEIGHT', 'kg', 5.2, 2)],
  });
  const read = (p_indicator: GrowthIndicator) =>
    doctor.call('growth_chart', { p_patient: daniella, p_indicator });

  const byAge = await read('WFA');
  expect(byAge).toMatchObject({ available: true, preterm: true, unit: 'kg' });
  // The record of birth comes first, as the points run from the oldest to the newest.
  const [birth, ...later] = byAge.points ?? [];
  expect(birth).toMatchObject({
    age_days: 0,
    value: 2.64,
    z: null,
    z_corrected: null,
    corrected_age_days: 0,
  });
  const [newest] = later.slice(-1);
  // She was born 29 days before the due date that the correction counts from.
  expect(newest?.corrected_age_days).toBe((newest?.age_days ?? 0) - 29);
  // By her corrected age she is younger, so the same weight lies higher among children of that
  // age.
  expect(newest?.z_corrected).toBeGreaterThan(newest?.z ?? 0);
  expect(newest?.trajectory_change).toBe(true);

  expect((await read('WFL')).points?.map(({ x, value }) => [x, value])).toEqual([
    [46.5, 2.64],
    [69, 5.2],
  ]);
  // She isn't two yet, so the chart by standing height stays empty, while the body mass index
  // takes both days.
  expect((await read('WFH')).points).toEqual([]);
  expect((await read('BFA')).points).toHaveLength(2);
});
