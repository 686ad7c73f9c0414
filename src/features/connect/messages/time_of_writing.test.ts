import { expect, test } from 'vitest';
import { phoneClock } from '../../../core/state/server_clock';
import { isSentFrom, withTimeOfWriting } from './time_of_writing';

const createdAt = new Date(2026, 11, 29, 7, 10).toISOString();
const after = (hours: number) => Date.parse(createdAt) + hours * 3_600_000;

test.each([
  ['fr', 1, 'Il tousse.', 'Il tousse.'],
  ['fr', 72, 'Il tousse.', 'Il tousse.\n(Écrit mardi 29 décembre à 07:10)'],
  ['en', 72, 'He coughs.', 'He coughs.\n(Written on Tuesday 29 December at 07:10)'],
  ['fr', 72, 'x'.repeat(3_990), 'x'.repeat(3_990)],
] as const)(
  'a message (%s) is sent after %i hours with its time where that must be said',
  (language, hours, body, sent) => {
    expect(withTimeOfWriting({ body, createdAt }, after(hours), language)).toBe(sent);
    expect(isSentFrom(body, sent)).toBe(true);
    expect(isSentFrom('Il', sent)).toBe(false);
  },
);

test('after an empty battery nobody knows when it was written', () => {
  phoneClock.setState({ behind: 0 });
  const written = { _unproven: Date.parse(createdAt) };
  const message = { body: 'Il tousse.', createdAt: '2020-01-01T01:06:00.000Z', written };
  expect(withTimeOfWriting(message, after(72), 'fr')).toBe('Il tousse.');
});
