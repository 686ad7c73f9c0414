import { afterEach, expect, test } from 'vitest';
import { formatIsoDate } from '../text/dates';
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

const machineZone = process.env.TZ;
afterEach(() => {
  if (machineZone === undefined) delete process.env.TZ;
  else process.env.TZ = machineZone;
});

test('where clocks are changed in spring and autumn no day is lost', () => {
  process.env.TZ = 'Europe/Brussels';
  expect(termSince(new Date(2027, 2, 1), new Date(2027, 3, 1))).toMatchObject({ weeks: 4, days: 3 });
  const term = termSince(new Date(2027, 5, 1), new Date(2027, 5, 2));
  expect(term && formatIsoDate(term.estimatedDueDate)).toBe('2028-03-07');
});
