/*
 * Checks which news a patient gets when a session is saved. Each line of the table gives a
 * description, the session as it was saved before or null, the changes laid over a common session,
 * and the expected news, with null for none.
 */
import { expect, test } from 'vitest';
import { newsOf } from './session_news';

/**
 * Days from now, in milliseconds of 86,400,000 a day, so that past and future stay true whenever
 * the test runs. The cast is needed because map returns a list of unknown length.
 */
const [before, yesterday, tomorrow, later] = [-2, -1, 1, 3].map((days) =>
  new Date(Date.now() + days * 86_400_000).toISOString(),
) as [string, string, string, string];
/**
 * The common session: {} in the table means exactly this one, tomorrow in Salle 4.
 */
const expected = { scheduled_at: tomorrow, status: 'SCHEDULED', place: 'Salle 4', notes: null };

test.each([
  ['a new session', null, {}, 'planned'],
  ['one written down afterwards', null, { scheduled_at: yesterday, status: 'DONE' }, null],
  ['another day', expected, { scheduled_at: later }, 'moved'],
  ['another place', expected, { place: 'Hôpital Elikya' }, 'placed'],
  ['a cancelled one', expected, { status: 'CANCELLED' }, 'cancelled'],
  [
    'one of which she may not have heard',
    { ...expected, status: 'CANCELLED' },
    { status: 'CANCELLED' },
    'cancelled',
  ],
  [
    'a new date of which she may not have heard',
    { ...expected, notes: 'Nouvelle date, à la place du lundi 4 janvier à 08:30\nÀ jeun' },
    {},
    'moved',
  ],
  ['one that takes place after all', { ...expected, status: 'CANCELLED' }, {}, 'planned'],
  ['a place that was missing', { ...expected, place: null }, {}, 'placed'],
  ['other notes alone', expected, {}, null],
  [
    'a date that was wrong, of one that is over',
    { ...expected, scheduled_at: yesterday },
    { scheduled_at: before },
    null,
  ],
  [
    'one that she missed',
    { ...expected, scheduled_at: yesterday },
    { scheduled_at: yesterday, status: 'CANCELLED' },
    null,
  ],
])('a patient hears of %s', (_what, session, changes, news) => {
  // The changes are spread last, so they win over the common session.
  expect(newsOf(session, { ...expected, ...changes })).toBe(news);
});
