import { expect, test } from 'vitest';
import { AnyPhoneFormatter } from '../../../core/text/input_formatters';
import { isValidContactPhone } from './contact_phone';

test.each([
  ['+243', false],
  ['+243 820 000 053', true],
  ['+243-820000053', false],
  ['0820000053', false],
  ['+0820000053', false],
  ['+242 06 612 3456', true],
  ['+2438200000531234', false],
])('a number that can be called: %s', (typed, expected) => {
  expect(isValidContactPhone(typed)).toBe(expected);
});

test('the 0 from home is dropped while it is typed, and only behind the own country', () => {
  const shown = (typed: string) => AnyPhoneFormatter(typed, typed.length);
  expect(shown('+2430')).toEqual({ text: '+243', caret: 4 });
  expect(shown('+243 0820 000 053').text).toBe('+243 820 000 053');
  expect(shown('+39 06 1234').text).toBe('+39 06 1234');
});
