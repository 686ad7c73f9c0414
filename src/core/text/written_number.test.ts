import { expect, test } from 'vitest';
import { wordingIn } from './wording';
import { unclearAmount, unclearNumber } from './written_number';

test.each([
  ['2500', null],
  ['12,5', null],
  ['0.125', null],
  ['1234.500', null],
  ['2.500', 'Is it 2500 or 2.5?'],
  ['100,000', 'Is it 100000 or 100?'],
  ['1.234,50', 'Enter a number, such as 1.5.'],
])('%s', (typed, expected) => {
  const problem = unclearNumber(typed);
  expect(problem && wordingIn('en', problem)).toBe(expected);
});

test.each(['1234,567', '1234.500', '0.125'])('%s is no amount of money', (typed) => {
  expect(unclearNumber(typed)).toBeNull();
  expect(unclearAmount(typed)).not.toBeNull();
  expect(unclearAmount(typed.slice(0, -1))).toBeNull();
});
