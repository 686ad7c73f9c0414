import { expect, it } from 'vitest';
import { joinDay, splitDay, typedText } from './typed_day';

it.each([
  ['5', '03', '1987', '1987-03-05'],
  ['05', '03', '1987', '1987-03-05'],
  ['29', '02', '2024', '2024-02-29'],
  ['29', '02', '2023', ''],
  ['31', '04', '1990', ''],
  ['', '04', '1990', ''],
  ['1', '', '1990', ''],
  ['1', '04', '87', ''],
])('reads day %s of month %s in %s as "%s"', (day, month, year, value) => {
  expect(joinDay({ day, month, year })).toBe(value);
});

it.each(['1987-03-05', '1987-03-', '--5', '198--', ''])('takes up "%s" where it was left', (text) => {
  expect(typedText(splitDay(text))).toBe(text);
});

it('fills the fields with a stored day', () => {
  expect(joinDay(splitDay('1987-03-05'))).toBe('1987-03-05');
  expect(splitDay('')).toEqual({ day: '', month: '', year: '' });
});
