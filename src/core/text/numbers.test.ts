import { expect, test } from 'vitest';
import { parseDecimalField } from './numbers';

test.each([
  [' 12,5 ', 12.5],
  ['7', 7],
  ['-0.5', -0.5],
  ['1,234.5', null],
  ['1 500', null],
  ['12 kg', null],
  ['Infinity', null],
  [',', null],
  ['', null],
])('the number "%s" is %s', (typed, number) => {
  expect(parseDecimalField(typed)).toBe(number);
});
