import { expect, test } from 'vitest';
import { nextBedStates } from './bed_board';

test.each([
  ['OCCUPIED', []],
  ['AVAILABLE', ['CLEANING', 'UNAVAILABLE']],
  ['UNAVAILABLE', ['AVAILABLE', 'CLEANING']],
  ['RESERVED', ['AVAILABLE', 'CLEANING', 'UNAVAILABLE']],
  ['NOT_KNOWN_YET', ['AVAILABLE', 'CLEANING', 'UNAVAILABLE']],
])('a bed that is %s can become %j', (state, next) => {
  expect(nextBedStates(state)).toEqual(next);
});
