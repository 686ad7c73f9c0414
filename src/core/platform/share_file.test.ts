import { afterEach, expect, test, vi } from 'vitest';
import { shareFile } from './share_file';

afterEach(() => void vi.unstubAllGlobals());

const failing = (name: string) => () => Promise.reject(new DOMException('', name));

test.each<[string, object]>([
  ['shared', { canShare: () => true, share: async () => {} }],
  ['closed', { canShare: () => true, share: failing('AbortError') }],
  ['needsTap', { canShare: () => true, share: failing('NotAllowedError') }],
  ['impossible', { canShare: () => false }],
  ['impossible', {}],
])('a file is %s', async (outcome, phone) => {
  vi.stubGlobal('navigator', phone);
  expect(await shareFile(new File(['%PDF'], 'fiche.pdf', { type: 'application/pdf' }))).toBe(outcome);
});

test('what fails otherwise is told', async () => {
  vi.stubGlobal('navigator', { canShare: () => true, share: failing('DataError') });
  await expect(shareFile(new File([''], 'fiche.pdf'))).rejects.toThrow();
});
