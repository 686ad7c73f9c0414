import { expect, test } from 'vitest';
import { frenchText } from '../../core/text/wording';
import { childAgeBandLabel } from './family';

test.each([
  ['2026-03-01', 'Nouveau-né'],
  ['2026-02-28', 'Nourrisson'],
  ['2024-03-30', 'Nourrisson'],
  ['2024-03-29', 'Petite enfance'],
  ['2020-03-30', 'Petite enfance'],
  ['2020-03-29', 'Enfance'],
  ['2014-03-29', 'Adolescence'],
])('who was born on %s is called on 29 March 2026: %s', (born, band) => {
  expect(frenchText(childAgeBandLabel(born, new Date(2026, 2, 29, 0, 30)))).toBe(band);
});
