import { afterEach, describe, expect, test } from 'vitest';
import {
  formatDateText,
  formatDateTimeText,
  formatDayTitle,
  formatIsoDate,
  formatMoment,
  formatTimeText,
  formatZone,
  parseDateText,
} from './dates';

const machineZone = process.env.TZ;

afterEach(() => {
  if (machineZone === undefined) delete process.env.TZ;
  else process.env.TZ = machineZone;
});

describe.each(['Africa/Kinshasa', 'America/New_York', 'Pacific/Auckland'])('in %s', (zone) => {
  test('a calendar day is never shifted', () => {
    process.env.TZ = zone;
    expect(formatDateText('fr', '2027-01-31')).toBe('31\u00a0janv.\u00a02027');
    expect(formatDateText('en', '2027-01-31')).toBe('31\u00a0Jan\u00a02027');
    const midnight = new Date(2025, 2, 5);
    expect(formatIsoDate(midnight)).toBe('2025-03-05');
    expect(formatDateText('en', midnight)).toBe('5\u00a0Mar\u00a02025');
  });
});

test.each([
  '2025-01-31T23:30:00Z',
  '2025-01-31T23:30:00.123456+00:00',
  '2025-01-31 23:30:00+00',
  '2025-01-31T18:30:00-0500',
  '2025-02-01T00:30',
])('the instant %s is shown in local time', (text) => {
  process.env.TZ = 'Africa/Kinshasa';
  expect(formatDateTimeText('fr', text)).toBe('1er\u00a0févr.\u00a02025 00:30');
  expect(formatTimeText('en', text)).toBe('00:30');
});

test('a phone that travels to the next zone shows the time there', () => {
  process.env.TZ = 'Africa/Kinshasa';
  expect(formatDateTimeText('en', '2025-01-31T22:30:00Z')).toBe('31\u00a0Jan\u00a02025 23:30');
  process.env.TZ = 'Africa/Lubumbashi';
  expect(formatDateTimeText('en', '2025-01-31T22:30:00Z')).toBe('1\u00a0Feb\u00a02025 00:30');
});

test.each([
  ['Africa/Kinshasa', ', heure de Kinshasa'],
  ['Africa/Lubumbashi', ', heure de Lubumbashi'],
  ['UTC', '\u00a0(UTC)'],
  ['Asia/Kolkata', '\u00a0(UTC+5:30)'],
  ['America/St_Johns', '\u00a0(UTC-3:30)'],
])('a phone in %s names its zone %s', (zone, name) => {
  process.env.TZ = zone;
  expect(formatZone('fr', '2027-01-31T08:00:00Z')).toBe(name);
});

test.each([
  null,
  undefined,
  '',
  ' ',
  'demain',
  'room 1',
  '2025-02-30',
  '2025-13-01',
  '2025-01-31T25:00',
  '31/01/2025',
])('%o is no date', (value) => {
  expect(parseDateText(value)).toBeNull();
  expect(formatDateText('fr', value)).toBe('—');
  expect(formatDateTimeText('fr', value)).toBe('—');
  expect(formatTimeText('fr', value)).toBe('—');
});

test.each([
  ['2025-03-30T00:05', "Aujourd'hui à 00:05", "Aujourd'hui"],
  ['2025-03-29T23:59', 'Hier à 23:59', 'Hier'],
  ['2025-03-31T08:00', 'Demain à 08:00', 'Demain'],
  ['2025-03-03T08:00', '3\u00a0mars à 08:00', 'Lundi 3 mars'],
  ['2024-12-31T08:00', '31\u00a0déc. à 08:00', 'Mardi 31 décembre'],
  ['2024-08-01T08:00', '1er\u00a0août\u00a02024 à 08:00', 'Jeudi 1er août 2024'],
  ['', '—', '—'],
])('%s is told as %s on 30 March 2025, when clocks change in Europe', (value, moment, title) => {
  process.env.TZ = 'Europe/Brussels';
  const now = new Date(2025, 2, 30, 22);
  expect(formatMoment('fr', value, now)).toBe(moment);
  expect(formatDayTitle('fr', value, now)).toBe(title);
});
