import { expect, test } from 'vitest';
import { formatQuantity, parseDecimalField } from './numbers';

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

test('a quantity is written to the digit in both languages', () => {
  expect([
    formatQuantity('fr', 30 - 0.1 - 0.2),
    formatQuantity('en', 28.5),
    formatQuantity('fr', 1000),
  ]).toEqual(['29,7', '28.5', '1000']);
});
