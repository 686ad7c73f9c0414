import { expect, test, vi } from 'vitest';
import { phoneClock } from '../state/server_clock';
import { errorOf, isTimeLost, movedBy, writtenNow } from './written_moment';

const signedIn = Date.parse('2027-03-01T06:00:00Z');
const hour = 3_600_000;

test.each([
  ['a clock that nobody has touched', '2027-03-01T07:00:00.000Z', 0, '2027-03-01T07:00:00.000Z'],
  ['one that is still an hour behind', '2027-03-01T06:30:00.000Z', hour, '2027-03-01T07:30:00.000Z'],
  [
    'one that was years behind, and has mended itself',
    '2020-01-01T00:00:00.000Z',
    0,
    '2027-03-01T08:00:00.000Z',
  ],
  [
    'one that was hours ahead, and has mended itself',
    '2027-03-01T11:00:00.000Z',
    0,
    '2027-03-01T08:00:00.000Z',
  ],
])('a reading by %s', (_what, written, behind, taken) => {
  vi.useFakeTimers({ now: Date.parse('2027-03-01T08:00:00Z') - behind });
  phoneClock.setState({ behind });
  expect(movedBy(written, errorOf(written, { _unproven: signedIn }))).toBe(taken);
});

test('what is written after the clock was turned back has no time, and what follows once it is right has one', () => {
  const stored = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  phoneClock.setState({ behind: null });
  const write = (at: string) => {
    vi.useFakeTimers({ now: Date.parse(at) });
    return [at, writtenNow()] as const;
  };
  const written = [
    write('2027-03-01T08:00:00Z'),
    write('2027-02-28T09:00:00Z'),
    write('2027-03-03T08:00:00Z'),
  ];
  vi.useFakeTimers({ now: Date.parse('2027-03-04T08:00:00Z') });
  phoneClock.setState({ behind: 0 });
  expect(written.map(([at, how]) => isTimeLost(at, how))).toEqual([false, true, false]);
  vi.unstubAllGlobals();
});

test('a date that somebody has chosen stays, unless it is still to come', () => {
  vi.useFakeTimers({ now: Date.parse('2027-03-01T08:00:00Z') });
  phoneClock.setState({ behind: 0 });
  expect(errorOf('2019-05-05T08:00:00Z', {})).toBe(0);
  expect(errorOf('2027-03-01T09:00:00Z', {})).toBe(-hour);
});
