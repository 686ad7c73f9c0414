import { expect, test } from 'vitest';
import { scannedCode } from './scanned_code';

/** The keys of a text, each so many milliseconds after the one before. */
const typed = (text: string, pause: number, codes: readonly string[] = []) =>
  [...text].map((key, index) => ({ key, code: codes[index] ?? '', at: 1000 + index * pause }));

const digits = ['Digit4', 'Digit8', 'Digit1', 'Digit2'];

test.each([
  ['a scanner', typed('TV48120937', 8), 'TV48120937'],
  ['a slow one', typed('TV48120937', 45), 'TV48120937'],
  ['fingers', typed('TV48120937', 90), null],
  ['a value that somebody types quickly', typed('13,5', 5), null],
  ['a scanner for US keys on a French computer', typed("TV'_&é", 8, ['KeyT', 'KeyV', ...digits]), 'TV4812'],
  [
    'one that is set to the French computer, where digits need the shift key',
    typed('AB4812', 8, ['KeyQ', 'KeyB', ...digits]),
    'AB4812',
  ],
])('%s', (_who, strokes, code) => {
  expect(scannedCode(strokes, (strokes.at(-1)?.at ?? 0) + 10)).toBe(code);
});
