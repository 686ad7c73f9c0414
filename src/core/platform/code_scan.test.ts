import { expect, test } from 'vitest';
import { pickScannedText } from './code_scan';

test.each([
  { seen: ['x'.repeat(600), 'y'.repeat(20)], picked: 'y'.repeat(20) },
  { seen: ['x'.repeat(512)], picked: 'x'.repeat(512) },
  { seen: ['  TUVELA-1 \n', 'TUVELA-2'], picked: 'TUVELA-1' },
  { seen: ['two\nlines', ' ', ''], picked: null },
  { seen: [], picked: null },
])('of $seen.length codes the first usable text is taken', ({ seen, picked }) => {
  expect(pickScannedText(seen)).toBe(picked);
});
