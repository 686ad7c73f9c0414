import { afterEach, expect, test, vi } from 'vitest';
import {
  compareClock,
  exactServerNow,
  localNow,
  localTime,
  phoneClock,
  realTime,
  serverNow,
} from './server_clock';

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

test('a phone that has slept, when pages count no milliseconds, knows the exact time again from the next answer on', () => {
  const asleep = 3_600_000;
  vi.useFakeTimers({ now: new Date('2027-04-01T08:00:00Z'), toFake: ['Date'] });
  compareClock(reply('Thu, 01 Apr 2027 08:00:00 GMT'));
  expect(exactServerNow()).toBeCloseTo(Date.now(), -3);
  vi.setSystemTime(Date.now() + asleep);
  expect(exactServerNow()).toBeNull();
  compareClock(reply('Thu, 01 Apr 2027 09:00:00 GMT'));
  expect(exactServerNow()).toBeCloseTo(Date.now(), -3);
});

const machineZone = process.env.TZ;

afterEach(() => {
  if (machineZone === undefined) delete process.env.TZ;
  else process.env.TZ = machineZone;
  vi.useRealTimers();
});

/** It is always 09:00 on 1 March in Kinshasa. */
test.each([
  ['is right', 'Africa/Kinshasa', '2027-03-01T08:00:00Z', '1 09:00', '2027-02-28T23:00Z'],
  [
    'shows the hour in the zone of China',
    'Asia/Shanghai',
    '2027-03-01T01:03:00Z',
    '1 09:03',
    '2027-02-28T23:00Z',
  ],
  [
    'shows the hour of Goma in that of Kinshasa',
    'Africa/Kinshasa',
    '2027-03-01T09:00Z',
    '1 10:00',
    '2027-02-28T22:00Z',
  ],
  ['has stopped for ten hours', 'Africa/Kinshasa', '2027-02-28T22:00Z', '1 09:00', '2027-02-28T23:00Z'],
  ['begins anew in China', 'Asia/Shanghai', '2020-01-01T00:00Z', '1 16:00', '2027-02-28T16:00Z'],
  ['is abroad', 'Europe/Brussels', '2027-03-01T08:00Z', '1 09:00', '2027-02-28T23:00Z'],
])('on a phone whose clock %s today is the day around it', (_clock, zone, ownTime, here, midnight) => {
  process.env.TZ = zone;
  vi.useFakeTimers({ now: new Date(ownTime) });
  phoneClock.setState({ behind: null });
  compareClock(reply('Mon, 01 Mar 2027 08:00:00 GMT'));
  const now = localNow();
  expect(`${now.getDate()} ${now.toTimeString().slice(0, 5)}`).toBe(here);
  const start = new Date(now).setHours(0, 0, 0, 0);
  expect(realTime(start)).toEqual(new Date(midnight));
  expect(localTime(new Date(midnight))).toEqual(new Date(start));
});
