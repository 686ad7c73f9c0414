import { expect, test } from 'vitest';
import { extensionOf, titleFrom } from '../../../core/platform/document_file';
import { isTooLarge, sha256Of } from './medical_documents';

test.each([
  ['a PDF', '%PDF-1.7', 'pdf'],
  ['a PDF behind some blanks', '\n\n%PDF-1.4', 'pdf'],
  ['a PNG', '\x89PNG\r\n', 'png'],
  ['a JPEG', '\xff\xd8\xff\xe0', 'jpg'],
  ['a web page with the name of a PDF', '<html>', null],
])('%s is known by its content', async (_what, content, extension) => {
  const bytes = Uint8Array.from(content, (letter) => letter.charCodeAt(0));
  expect(await extensionOf(new Blob([bytes]))).toBe(extension);
});

test('a file is taken up to 20 MB', () => {
  expect([20 * 1024 * 1024, 20 * 1024 * 1024 + 1].map((size) => isTooLarge({ size } as Blob))).toEqual([
    false,
    true,
  ]);
});

test('a title is the name without its ending, and bytes have their sum', async () => {
  expect(['Scan.JPEG', 'analyse 12.03.pdf', 'sans'].map(titleFrom)).toEqual([
    'Scan',
    'analyse 12.03',
    'sans',
  ]);
  expect(await sha256Of(new Blob(['abc']))).toBe(
    'ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad',
  );
});
