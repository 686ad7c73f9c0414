import { expect, test } from 'vitest';
import { DrcPhoneDigitsFormatter, NameCaseFormatter, UpperCaseFormatter } from './input_formatters';
import { toDrcInternationalPhone } from './phone_number';

test.each([
  ['812345678', '+243812345678'],
  ['0812345678', '+243812345678'],
  ['+243 812 345 678', '+243812345678'],
  ['00243 812.345.678', '+243812345678'],
  ['(0)81-234-5678', '+243812345678'],
  ['243 812 345 678', '+243812345678'],
  ['243812345', '+243243812345'],
  ['+243 243 812 345', '+243243812345'],
  ['+243 00812345678', null],
  ['81234567', null],
  ['8123456789', null],
  ['81234567a', null],
  ['', null],
  [undefined, null],
])('the telephone number %s is %s', (typed, international) => {
  expect(toDrcInternationalPhone(typed)).toBe(international);
});

/** What a field holds after each character has been typed at its end. */
const typeInto = (format: typeof DrcPhoneDigitsFormatter, typed: string) =>
  [...typed].reduce((text, character) => format(text + character, text.length + 1).text, '');

test.each([
  '812345678',
  '0812345678',
  '243812345678',
  '+243812345678',
  '00243812345678',
  '81 234-56x78',
  '8123456789',
])('typing or pasting %s into a telephone field gives the national number', (typed) => {
  expect(typeInto(DrcPhoneDigitsFormatter, typed)).toBe('812345678');
  expect(DrcPhoneDigitsFormatter(typed, 0)).toEqual({ text: '812345678', caret: 9 });
});

test.each([
  ['+32 470 12 34 56', '+32470123456'],
  ['0032 470 12 34 56', '+32470123456'],
  ['+242 06 123 4567', '+242061234567'],
])('the number %s of another country never passes for one of this country', (typed, shown) => {
  expect(DrcPhoneDigitsFormatter(typed, 0).text).toBe(shown);
  expect(toDrcInternationalPhone(shown)).toBeNull();
  if (typed.startsWith('+')) expect(typeInto(DrcPhoneDigitsFormatter, typed)).toBe(shown);
});

test('the tenth digit behind a pasted country code is cut', () => {
  expect(DrcPhoneDigitsFormatter('+243 8123456789', 15)).toEqual({ text: '812345678', caret: 9 });
});

test.each([
  [UpperCaseFormatter, 'ka|bila', 'KA|BILA'],
  [UpperCaseFormatter, 'straß|er', 'STRASS|ER'],
  [UpperCaseFormatter, 'é|', 'É|'],
  [NameCaseFormatter, "  ab-CD ef|'gh", "  Ab-Cd Ef|'Gh"],
  [NameCaseFormatter, 'ÉLO|DIE n’sele', 'Élo|die N’Sele'],
  [NameCaseFormatter, 'E\u0301LODIE|', 'E\u0301lodie|'],
])('%o turns "%s" into "%s"', (format, typed, shown) => {
  const { text, caret } = format(typed.replace('|', ''), typed.indexOf('|'));
  expect(`${text.slice(0, caret)}|${text.slice(caret)}`).toBe(shown);
});
