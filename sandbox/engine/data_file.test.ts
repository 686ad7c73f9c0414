import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { seedUserId } from '../account/seeds';
import { startSandbox } from '../server';
import { newDevice } from '../test_client';
import { atomically, Table } from './table';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

test('accounts, sessions and files outlive a restart, and a fresh start forgets them', async () => {
  const dataFile = join(folder, 'data.json');
  const path = `${seedUserId('PATIENT')}/photo.jpg`;
  const first = await startSandbox({ dataFile });
  const phone = newDevice(first);
  const { data } = await phone.signIn('patient@tuvela.test');
  await phone.storage.from('profile-photos').upload(path, new Blob(['photo'], { type: 'image/jpeg' }));
  await first.close();

  const refresh_token = data.session?.refresh_token ?? '';
  const second = await startSandbox({ dataFile });
  const again = newDevice(second);
  expect((await again.auth.refreshSession({ refresh_token })).error).toBeNull();
  expect(await (await again.storage.from('profile-photos').download(path)).data?.text()).toBe('photo');
  await second.close();

  const third = await startSandbox({ dataFile, fresh: true });
  const { error } = await newDevice(third).auth.refreshSession({ refresh_token });
  expect(error?.code).toBe('refresh_token_not_found');
  await third.close();
});

test.each([
  ['an older shape', (text: string) => text.replace(/"shape":"\w+"/, '"shape":"older"')],
  ['a file cut short', (text: string) => text.slice(0, 100)],
])('%s starts with new data and says so', async (_name, spoil) => {
  const dataFile = join(folder, 'data.json');
  await (await startSandbox({ dataFile })).close();
  writeFileSync(dataFile, spoil(readFileSync(dataFile, 'utf8')));
  const said = vi.spyOn(console, 'log').mockImplementation(() => {});
  const sandbox = await startSandbox({ dataFile });
  expect(said).toHaveBeenCalledWith(expect.stringContaining('starting with new data'));
  said.mockRestore();
  expect((await newDevice(sandbox).signIn('patient@tuvela.test')).error).toBeNull();
  await sandbox.close();
});

test('work that fails leaves the tables as they were', () => {
  const table = new Table<{ id: string; text: string }>();
  table.insert({ id: 'kept', text: 'before' });
  table.insert({ id: 'removed', text: 'before' });
  const work = () => {
    table.insert({ text: 'new' });
    table.update('kept', { text: 'after' });
    table.update('kept', { text: 'later still' });
    table.remove('removed');
    throw new Error('refused');
  };
  expect(() => atomically(work)).toThrow('refused');
  expect(table.all()).toEqual([
    { id: 'kept', text: 'before' },
    { id: 'removed', text: 'before' },
  ]);
});
