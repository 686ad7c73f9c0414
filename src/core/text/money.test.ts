import { expect, test } from 'vitest';
import { formatMinorAmount, formatMinorFixed, formatMinorUnits, toMinorUnits } from './money';

test.each([
  [0, 'CDF', 'CDF0', '0\u00a0CDF'],
  [1, 'USD', 'USD0.01', '0,01\u00a0USD'],
  [99, 'USD', 'USD0.99', '0,99\u00a0USD'],
  [100, 'USD', 'USD1', '1\u00a0USD'],
  [1050, 'USD', 'USD10.50', '10,50\u00a0USD'],
  [1230, 'EUR', 'EUR12.30', '12,30\u00a0EUR'],
  [150000, 'CDF', 'CDF1,500', '1\u202f500\u00a0CDF'],
  [-150000, 'CDF', '-CDF1,500', '-1\u202f500\u00a0CDF'],
  [123456789, 'USD', 'USD1,234,567.89', '1\u202f234\u202f567,89\u00a0USD'],
])('a price of %i %s is "%s" or "%s"', (amount, currency, english, french) => {
  expect(formatMinorUnits('en', amount, currency)).toBe(english);
  expect(formatMinorUnits('fr', amount, currency)).toBe(french);
});

test.each([
  [150000, 'CDF', 'CDF1,500.00', '1\u202f500,00\u00a0CDF'],
  [150000, 'RWF', 'RWF1,500', '1\u202f500\u00a0RWF'],
  [500, 'points', 'points5.00', '5,00\u00a0points'],
])('an amount of %i %s has the decimals of its currency', (amount, currency, english, french) => {
  expect(formatMinorAmount('en', amount, currency)).toBe(english);
  expect(formatMinorAmount('fr', amount, currency)).toBe(french);
});

test.each([
  [undefined, 'CDF', '0.00\u00a0CDF'],
  [5, undefined, '0.05'],
  [500, '', '5.00'],
  [-1050, 'USD', '-10.50\u00a0USD'],
  [123456789, 'USD', '1234567.89\u00a0USD'],
])('%s %s is "%s" in the plain form', (amount, currency, text) => {
  expect(formatMinorFixed(amount, currency)).toBe(text);
});

test.each([
  [12.5, 1250],
  [1.005, 101],
  [0.125, 13],
  [19.99, 1999],
])('%s is %s minor units', (typed, minor) => {
  expect(toMinorUnits(typed)).toBe(minor);
});
