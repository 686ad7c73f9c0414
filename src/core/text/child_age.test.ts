import { expect, test } from 'vitest';
import { formatChildAge } from './child_age';
import { pickIn } from './language';

test.each([
  [null, '—', '—'],
  [0, '0 j', '0 d'],
  [59.9, '59 j', '59 d'],
  [60, '1 mois', '1 mo'],
  [730, '23 mois', '23 mo'],
  [731, '2 a', '2 y'],
  [1095, '2 a 11 m', '2 y 11 m'],
  [1100, '3 a', '3 y'],
])('%s days are %s', (days, french, english) => {
  expect(formatChildAge(pickIn('fr'), days)).toBe(french);
  expect(formatChildAge(pickIn('en'), days)).toBe(english);
});
