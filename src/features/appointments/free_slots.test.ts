import { expect, test } from 'vitest';
import type { ConsultationMode } from '../../../contract/appointments';
import { calendarDays, offeredModes, slotsByDay, usualMode } from './free_slots';

test.each([
  ['a Monday', new Date(2027, 0, 4, 0, 10), '2027-01-04', '2027-01-17'],
  ['a Sunday', new Date(2027, 0, 3, 23, 50), '2026-12-28', '2027-01-10'],
])('on %s the calendar begins with Monday and ends two weeks later', (_day, now, first, last) => {
  const days = calendarDays(now);
  expect([days[0], days.at(-1), days.length]).toEqual([first, last, 14]);
});

test('slots of a far practice stand under the day that the phone has then', () => {
  const [evening, night, dawn] = [
    new Date(2027, 0, 5, 23, 30),
    new Date(2027, 0, 6),
    new Date(2027, 0, 6, 4),
  ];
  expect(slotsByDay([evening, night, dawn])).toEqual([
    ['2027-01-05', [evening]],
    ['2027-01-06', [night, dawn]],
  ]);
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
