import { expect, test } from 'vitest';
import { breathRateOf, finishBreathCount } from './breath_count';

const every = (milliseconds: number, count: number) =>
  Array.from({ length: count }, (_, index) => (index + 1) * milliseconds);

test.each([
  ['nothing', [], 60, 0, null],
  ['two breaths say nothing of their regularity', [1000, 5000], 60, 2, null],
  ['a minute', every(4000, 15), 60, 15, 0],
  ['half a minute', every(2000, 15), 30, 30, 0],
  ['uneven', [1000, 4000, 9000, 12_000], 30, 8, 0.314918],
  ['nearly even', [500, 3700, 7900, 11_200, 15_800], 60, 5, 0.179074],
])('%s', (_what, taps, span, rate, regularity) => {
  const { ratePerMin, regularityCv } = breathRateOf(taps, span);
  expect(ratePerMin).toBe(rate);
  if (regularity === null) expect(regularityCv).toBeNull();
  else expect(regularityCv).toBeCloseTo(regularity, 5);
});

test('what is tapped after the end of the time does not count, and the session ends with its reading', () => {
  const { session, reading } = finishBreathCount('anna', 30, [...every(3000, 10), 30_150]);
  expect(reading).toMatchObject({ value: 20, unit: '/min', context: { session_id: session.id } });
  expect(session.metrics).toEqual({ breaths: 10, duration_s: 30, rate_per_min: 20, regularity_cv: 0 });
  expect(session.ended_at).toBe(reading.measured_at);
  expect(Date.parse(session.ended_at) - Date.parse(session.started_at)).toBe(30_000);
});
