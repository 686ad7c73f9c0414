import { expect, it } from 'vitest';
import { daysAround, keepDayInRange } from './date_range';

it('offers the days from last year to the year after next, both ends included', () => {
  expect(daysAround(new Date(2025, 11, 31, 23, 59))).toEqual({ first: '2024-01-01', last: '2027-01-01' });
});

it.each([
  ['2023-12-31', '2024-01-01'],
  ['2024-01-01', '2024-01-01'],
  ['2025-06-15', '2025-06-15'],
  ['2030-01-01', '2027-01-01'],
])('brings %s into the range as %s', (day, kept) => {
  expect(keepDayInRange(day, { first: '2024-01-01', last: '2027-01-01' })).toBe(kept);
});
