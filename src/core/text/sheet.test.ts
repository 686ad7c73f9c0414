import { expect, test } from 'vitest';
import { csvOf, htmlTableOf, quoteCsvField } from './sheet';

test.each([
  ['Dr "Papa" Ilunga', '"Dr ""Papa"" Ilunga"'],
  ['=HYPERLINK("http://x";"y")', '"\'=HYPERLINK(""http://x"";""y"")"'],
  ['@SUM(A1)', '"\'@SUM(A1)"'],
  ['+1+cmd', '"\'+1+cmd"'],
  ['-5', '"-5"'],
  ['+243 990 000 021', '"+243 990 000 021"'],
  ['12,5', '"12,5"'],
  ['-', '"-"'],
])('%s becomes a field that no spreadsheet runs', (text, field) => {
  expect(quoteCsvField(text)).toBe(field);
});

test('a table is copied as lines and as markup', () => {
  const rows = [
    ['Nom', 'Lits'],
    ['A & B; C', '12'],
    ['00412', '1234567890123456'],
  ];
  expect(csvOf(rows)).toContain('"Nom";"Lits"\n"A & B; C";"12"\n');
  expect(htmlTableOf(rows)).toContain('A &amp; B; C</td><td>12</td>');
  // As numbers they would lose their zeros and their last digits.
  expect(htmlTableOf(rows)).not.toMatch(/<td>(00412|1234567890123456)/);
});
