import { QueryClient } from '@tanstack/react-query';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AppError } from '../../core/errors/app_error';
import { readWaitingWork } from './read_waiting_work';
import type { WaitingWork, WorkSource } from './work_source';

const work = vi.hoisted(() => ({ sources: [] as WorkSource[] }));
vi.mock('./first_step', () => ({ firstStep: () => [] }));
vi.mock('./organisation_work', () => ({ organisationWork: () => work.sources }));

const queryKey = ['waiting_work'];
let holders: QueryClient;

/** What stands on the page after one more look. */
async function look(): Promise<WaitingWork> {
  const read = await readWaitingWork(holders, { accountKind: 'PHARMACY', orgId: 'shop' }, queryKey);
  holders.setQueryData(queryKey, read);
  return read;
}
const labels = ({ lines }: Pick<WaitingWork, 'lines'>) => lines.map(({ label }) => label);

const source = (label: string, told: WorkSource['told'] = []): WorkSource => ({
  told,
  read: async () => [{ label, count: 1, opens: '/tasks' }],
});
const failing =
  (failure: unknown): WorkSource['read'] =>
  async () =>
    Promise.reject(failure);

beforeEach(() => {
  holders = new QueryClient();
  work.sources = [source('orders', ['notifPharmacyOrder']), source('alerts')];
});
afterEach(() => void vi.useRealTimers());

test('what was known stays where the line fails, and goes where the backend refuses it', async () => {
  expect(await look()).toMatchObject({ told: ['notifPharmacyOrder'] });
  const [orders, alerts] = work.sources as [WorkSource, WorkSource];
  orders.read = failing(new TypeError('Failed to fetch'));
  expect(await look()).toMatchObject({ lines: [{ label: 'orders' }, {}], told: [] });
  alerts.read = failing(new TypeError('Failed to fetch'));
  await expect(look()).rejects.toThrow('Failed to fetch');
  alerts.read = source('alerts').read;
  orders.read = failing(new AppError('forbidden', null));
  expect(await look()).toMatchObject({ lines: [{ label: 'alerts' }] });
});

test('an answer that hangs holds back no other, and is added once it has come', async () => {
  vi.useFakeTimers();
  const [orders] = work.sources as [WorkSource];
  const { read } = orders;
  orders.read = () => new Promise((resolve) => setTimeout(() => resolve(read()), 20_000));
  const first = look();
  await vi.advanceTimersByTimeAsync(6_000);
  expect(labels(await first)).toEqual(['alerts']);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(labels(holders.getQueryData(queryKey) as WaitingWork)).toEqual(['orders', 'alerts']);
});
