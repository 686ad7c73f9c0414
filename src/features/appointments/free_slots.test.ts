import { expect, test } from 'vitest';
import type { ConsultationMode } from '../../../contract/appointments';
import { calendarDays, offeredModes, usualMode } from './free_slots';

test.each([
  ['a Monday', new Date(2027, 0, 4, 0, 10), '2027-01-04', '2027-01-17'],
  ['a Sunday', new Date(2027, 0, 3, 23, 50), '2026-12-28', '2027-01-10'],
])('on %s the calendar begins with Monday and ends two weeks later', (_day, now, first, last) => {
  const days = calendarDays(now);
  expect([days[0], days.at(-1), days.length]).toEqual([first, last, 14]);
});

test.each<[ConsultationMode[][], ConsultationMode[], ConsultationMode]>([
  [[['AUDIO'], ['IN_PERSON', 'VIDEO']], ['VIDEO', 'AUDIO', 'IN_PERSON'], 'VIDEO'],
  [[['IN_PERSON'], ['AUDIO']], ['AUDIO', 'IN_PERSON'], 'IN_PERSON'],
  [[[], []], ['VIDEO', 'AUDIO', 'IN_PERSON'], 'VIDEO'],
])('periods with the modes %j offer %j, and begin with %s', (periods, offered, usual) => {
  const week = periods.map((modes) => ({ weekday: 1, start: '08:00', end: '12:00', facility: null, modes }));
  expect(offeredModes(week)).toEqual(offered);
  expect(usualMode(week)).toBe(usual);
});
