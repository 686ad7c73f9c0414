import { expect, test, vi } from 'vitest';
import { compareClock, phoneClock, serverNow } from './server_clock';

const reply = (date?: string) => new Response(null, { headers: date ? { date } : {} });

test.each([
  ['a battery that was empty', '2020-01-01T00:00:00Z', '2027-03-01T08:00:00.000Z'],
  ['a slow line', '2027-03-01T08:01:30Z', '2027-03-01T08:01:30.000Z'],
  ['a clock that is an hour ahead', '2027-03-01T09:00:00Z', '2027-03-01T08:00:00.000Z'],
])('after %s the backend tells the time', (_what, ownTime, now) => {
  vi.useFakeTimers({ now: new Date(ownTime) });
  phoneClock.setState({ behind: null });
  expect(serverNow().toISOString()).toBe(new Date(ownTime).toISOString());
  compareClock(reply('Mon, 01 Mar 2027 08:00:00 GMT'));
  compareClock(reply());
  expect(serverNow().toISOString()).toBe(now);
});
