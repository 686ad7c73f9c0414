import { expect, test } from 'vitest';
import { ageGroupOf } from './sent_limits';

test.each([
  [2027, 0],
  [2025, 2],
  ['2010', 12],
  [2009, 18],
  [1962, 65],
  [1920, 65],
  // Nobody's limits are proposed to somebody of an unknown age.
  [null, undefined],
  [2028, undefined],
])('whoever was born in %s gets the limits that were sent from %s years on', (born, from) => {
  expect(ageGroupOf(born, new Date(2027, 5, 1))?.from).toBe(from);
});
