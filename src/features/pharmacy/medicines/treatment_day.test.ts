import { expect, test } from 'vitest';
import { isRenewal, isRenewed, isRunningOut, treatmentDay } from './treatment_day';

const treatment = { start_date: '2027-05-01', end_date: '2027-05-10' };

test.each([
  ['2027-05-03T09:00', { day: 3, total: 10, done: 3 }],
  ['2027-05-10T23:59', { day: 10, total: 10, done: 10 }],
  ['2027-05-20T09:00', { day: 10, total: 10, done: 10 }],
  ['2027-04-29T00:00', { day: 1, total: 10, done: 0 }],
])('at %s', (now, expected) => {
  expect(treatmentDay(treatment, new Date(now))).toEqual(expected);
});

test('a treatment without an end, or with one before its beginning, counts no days', () => {
  expect(treatmentDay({ ...treatment, end_date: null })).toBeNull();
  expect(treatmentDay({ ...treatment, end_date: '2027-04-30' })).toBeNull();
});

test.each([
  [23, 30, false],
  [24, 30, true],
  [30, 30, true],
  [6, 7, false],
])('on day %i of %i, it is %s that she needs another prescription soon', (day, total, expected) => {
  expect(isRunningOut({ day, total, done: day })).toBe(expected);
});

test('who has bought the same medicine again neither runs out of it nor takes it twice', () => {
  const first = { medication_name: 'Amlodipine', strength: '5 mg', ...treatment };
  const next = { ...first, start_date: '2027-05-10', end_date: '2027-06-09' };
  const stronger = { ...next, strength: '10 mg' };
  const plans = [first, next, stronger];
  expect(plans.map((plan) => isRenewed(plan, plans))).toEqual([true, false, false]);
  expect(plans.map((plan) => isRenewal(plan, plans))).toEqual([false, true, false]);
});
