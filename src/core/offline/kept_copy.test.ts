import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { AppError } from '../errors/app_error';
import { keptCopy, onlyOne, readCachedSnapshot } from './kept_copy';

const files = vi.hoisted(() => new Map<string, Uint8Array>());
/** What happens while the phone reads a file. */
const reading = vi.hoisted(() => ({ begins: async () => {} }));
vi.mock('./encrypted_file_store', () => ({
  async readEncryptedFile(name: string) {
    await reading.begins();
    return files.get(name) ?? null;
  },
  writeEncryptedFile: async (name: string, bytes: Uint8Array) => files.set(name, bytes),
  deleteEncryptedFile: async (name: string) => files.delete(name),
}));
vi.mock('../backend/stored_session', () => ({ readStoredSession: () => ({ user: { id: 'anna' } }) }));

test('what was changed on the page before the backend answered it is on the phone too', async () => {
  let status = 'SCHEDULED';
  const client = new QueryClient();
  const doses = {
    queryKey: ['doses'],
    queryFn: keptCopy('doses', async () => [{ id: 'noon', status }], onlyOne),
  };
  await client.fetchQuery(doses);
  status = 'TAKEN';
  client.setQueryData(doses.queryKey, { data: [{ id: 'noon', status }], savedAt: null });
  await client.fetchQuery(doses);
  expect((await readCachedSnapshot('doses', 'anna'))?.data).toEqual([{ id: 'noon', status: 'TAKEN' }]);
  // What is read again without any change costs the phone nothing.
  files.clear();
  await client.fetchQuery(doses);
  expect(files.size).toBe(0);
});

test('an answer or a refusal that comes while the phone still reads its copy is shown', async () => {
  vi.useFakeTimers();
  let load = async () => 'old';
  const read = () =>
    new QueryClient()
      .fetchQuery({ queryKey: ['born'], queryFn: keptCopy('born', () => load(), onlyOne), retry: false })
      .catch((failure) => failure);
  /** Reads on a line so slow that the copy is looked for, in which moment the line delivers. */
  const readLate = (delivered: () => Promise<string>) => {
    load = () =>
      new Promise((deliver) => {
        reading.begins = async () => {
          deliver(delivered());
          await vi.advanceTimersByTimeAsync(10);
        };
      });
    const shown = read();
    return vi.advanceTimersByTimeAsync(6_000).then(() => shown);
  };
  await read();
  expect(await readLate(async () => 'new')).toEqual({ data: 'new', savedAt: null });
  const refusal = new AppError('generic', null);
  expect(await readLate(() => Promise.reject(refusal))).toBe(refusal);
  vi.useRealTimers();
  reading.begins = async () => {};
});

test('what she may no longer read is gone from her phone, and what she read of somebody else stays', async () => {
  let refused = false;
  const readFor = (patient: string) =>
    new QueryClient().fetchQuery({
      queryKey: ['ward', patient],
      queryFn: keptCopy(
        'ward',
        async () => {
          if (refused) throw new AppError('forbidden', null);
          return { patient };
        },
        (kept) => kept.patient === patient,
      ),
      retry: false,
    });
  await readFor('Irène');
  refused = true;
  await expect(readFor('Roger')).rejects.toThrow();
  expect((await readCachedSnapshot('ward', 'anna'))?.data).toEqual({ patient: 'Irène' });
  await expect(readFor('Irène')).rejects.toThrow();
  expect(await readCachedSnapshot('ward', 'anna')).toBeNull();
});
