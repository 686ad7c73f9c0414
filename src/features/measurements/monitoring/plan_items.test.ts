import { expect, test } from 'vitest';
import { allCheckTimesValid, changeChoice, isPlanComplete, planItemsOf } from './plan_items';

test.each([
  ['8:00', false],
  ['24:00', false],
  ['12:60', false],
  ['08h00', false],
  ['00:00;23:59 12:00, ', true],
  ['', true],
])('check times "%s": %s', (times, isValid) => {
  expect(allCheckTimesValid(times)).toBe(isValid);
});

test('a plan asks for what is chosen, in that order, and nothing hidden keeps it from being saved', () => {
  let choices = changeChoice([], 'BODY_WEIGHT', { isChosen: true });
  choices = changeChoice(choices, 'BLOOD_PRESSURE', { isChosen: true });
  choices = changeChoice(choices, 'BLOOD_PRESSURE', { count: 2, times: '08:00, 20:00' });
  choices = changeChoice(choices, 'BODY_WEIGHT', { times: '8h' });
  expect(isPlanComplete(choices)).toBe(false);
  choices = changeChoice(choices, 'BODY_WEIGHT', { perDay: false });
  expect(isPlanComplete(choices)).toBe(true);
  expect(planItemsOf(choices)).toEqual([
    { type: 'BODY_WEIGHT', per_week: 1 },
    { type: 'BLOOD_PRESSURE', per_day: 2, times: ['08:00', '20:00'] },
  ]);
  choices = changeChoice(choices, 'BODY_WEIGHT', { isChosen: false });
  expect(
    planItemsOf(changeChoice(choices, 'BODY_WEIGHT', { isChosen: true })).map(({ type }) => type),
  ).toEqual(['BLOOD_PRESSURE', 'BODY_WEIGHT']);
});
