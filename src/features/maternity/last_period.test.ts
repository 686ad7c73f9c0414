import { expect, test } from 'vitest';
import { termSince } from './last_period';

const lastPeriod = new Date(2027, 0, 10);
const hour = 3_600_000;

test.each<[hours: number, term: string | null]>([
  [0, '0 + 0'],
  [23.9, '0 + 0'],
  [24 * 45, '6 + 3'],
  [24 * 300.5, '42 + 6'],
  [24 * 301, null],
  // A clock that was set back.
  [-23, '0 + 0'],
  [-24, null],
])('%s hours after the last period: %s', (hours, text) => {
  const term = termSince(lastPeriod, new Date(lastPeriod.getTime() + hours * hour));
  expect(term && `${term.weeks} + ${term.days}`).toBe(text);
});
