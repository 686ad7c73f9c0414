import { expect, test } from 'vitest';
import { pickIn } from './language';
import { periodText } from './period';
import { formatIn } from './use_format';

test.each([
  ['2026-12-29', '2027-01-01', '29 déc. 2026 → 1er janv. 2027'],
  ['2027-01-01T07:00:00Z', '2027-01-01T09:00:00Z', '1er janv. 2027'],
  ['2027-01-01', null, 'à partir du 1er janv. 2027'],
  [null, '2027-01-01', "jusqu'au 1er janv. 2027"],
  [null, null, ''],
])('from %s to %s is said as "%s"', (first, last, text) => {
  expect(periodText(pickIn('fr'), formatIn('fr'), first, last).replaceAll('\u00a0', ' ')).toBe(text);
});
