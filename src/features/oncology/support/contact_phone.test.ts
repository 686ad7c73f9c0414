import { expect, test } from 'vitest';
import { contactPhone, isValidContactPhone } from './contact_phone';

test.each([
  ['+243', false],
  ['+243 820 000 053', true],
  ['+2430820000053', true],
  ['+243-820000053', false],
  ['0820000053', false],
  ['+0820000053', false],
  ['+242 06 612 3456', true],
  ['+2438200000531234', false],
])('a number that can be called: %s', (typed, expected) => {
  expect(isValidContactPhone(typed)).toBe(expected);
});

test('the 0 from home is dropped once, and only behind the own country', () => {
  expect(contactPhone('+243 0820 000 053')).toBe('+243820000053');
  expect(contactPhone('+2430082')).toBe('+243082');
  expect(contactPhone('+39 06 1234')).toBe('+39061234');
});
