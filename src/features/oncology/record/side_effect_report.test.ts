import { expect, test } from 'vitest';
import { isGrave } from './side_effect_report';

const fields = [
  { field: 'pain', fr: 'Douleurs', en: 'Pain' },
  { field: 'fever', fr: 'Fièvre, frissons', en: 'Fever, shivering' },
];

test.each([
  ['a strong pain', { 'effect pain': '3' }, true],
  ['the weakest fever', { 'effect fever': '1' }, true],
  ['a moderate pain', { 'effect pain': '2', 'effect fever': '0' }, false],
])('who has %s waits for no network: %j %s', (_what, answers, grave) => {
  expect(isGrave(fields, answers)).toBe(grave);
});
