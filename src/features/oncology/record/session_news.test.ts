import { expect, test } from 'vitest';
import { newsOf } from './session_news';

const [yesterday, tomorrow, later] = [-1, 1, 3].map((days) =>
  new Date(Date.now() + days * 86_400_000).toISOString(),
) as [string, string, string];
const expected = { scheduled_at: tomorrow, status: 'SCHEDULED' };

test.each([
  ['a new session', null, tomorrow, 'SCHEDULED', 'planned'],
  ['one written down afterwards', null, yesterday, 'DONE', null],
  ['another day', expected, later, 'SCHEDULED', 'moved'],
  ['a cancelled one', expected, tomorrow, 'CANCELLED', 'cancelled'],
  ['one that takes place after all', { ...expected, status: 'CANCELLED' }, tomorrow, 'SCHEDULED', 'planned'],
  ['another place', expected, tomorrow, 'SCHEDULED', null],
  ['one that she missed', { ...expected, scheduled_at: yesterday }, yesterday, 'CANCELLED', null],
])('a patient hears of %s', (_what, session, at, status, news) => {
  expect(newsOf(session, at, status)).toBe(news);
});
