import { expect, test } from 'vitest';
import { callDuration } from './call_duration';

test('a call lasts in minutes, however many, and seconds', () => {
  expect([0, 65_900, 5_999_000, 6_000_000].map(callDuration)).toEqual(['00:00', '01:05', '99:59', '100:00']);
});
