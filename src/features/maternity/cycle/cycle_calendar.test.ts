import { expect, test } from 'vitest';
import type { CycleReport } from '../../../../contract/maternity/cycle';
import { cycleDay, inProjectedWindow, monthGrid } from './cycle_calendar';

const day = (text: string) => new Date(`${text}T00:00:00`);

test.each<[date: string, cycle: number | null, isIn: boolean]>([
  ['2027-01-09', 30, false],
  ['2027-01-10', 30, true],
  ['2027-01-14', 30, true],
  ['2027-01-15', 30, false],
  ['2027-02-09', 30, true],
  ['2027-06-09', 30, true],
  ['2027-07-09', 30, false],
  ['2027-02-07', null, true],
  ['2027-02-12', null, false],
])('%s lies in a window that comes back every %s days: %s', (date, cycle, isIn) => {
  expect(inProjectedWindow(day(date), '2027-01-10', '2027-01-14', cycle)).toBe(isIn);
});

test('a window without an end is none', () => {
  expect(inProjectedWindow(day('2027-01-10'), '2027-01-10', null, 28)).toBe(false);
});

test('what was logged covers what was expected, and nothing is expected of the past', () => {
  const report = {
    days: [{ day: '2027-01-10T00:00:00+00:00' }],
    next_start: '2027-01-08',
    next_end: '2027-01-12',
    fertile_start: '2027-01-09',
    fertile_end: '2027-01-10',
    ovulation: '2027-01-09',
    avg_cycle: null,
  } as CycleReport;
  const shown = (date: string) => {
    const marks = Object.entries(cycleDay(report, day(date), day('2027-01-10')));
    return marks.flatMap(([mark, isSet]) => (isSet === true ? mark : []));
  };
  expect(shown('2027-01-09')).toEqual(['isFertile', 'isOvulation']);
  expect(shown('2027-01-10')).toEqual(['isToday', 'isLogged']);
  expect(shown('2027-01-11')).toEqual(['isFuture', 'isExpected']);
});

test.each([
  ['2027-02-01', 0, 28],
  ['2027-08-01', 6, 31],
  ['2028-02-01', 1, 29],
])('the month of %s has %i empty places before its %i days', (month, before, count) => {
  const grid = monthGrid(day(month));
  expect([grid.before, grid.days.length]).toEqual([before, count]);
});
