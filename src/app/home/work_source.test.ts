import { QueryClient } from '@tanstack/react-query';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { pushStatusProvider } from '../../core/push/push_status';
import { noteArrival } from './latest_arrival';
import { organisationWork } from './organisation_work';
import { rarelyRead, readSeldom } from './work_source';

const callAppRpc = vi.hoisted(() => vi.fn());
vi.mock('../../core/backend/backend', () => ({ callAppRpc, repeatable: (ask: () => unknown) => ask() }));

const aMinute = 60_000;
const queryKey = ['requests'];
let holders: QueryClient;
const queryFn = vi.fn(async () => ['one']);

beforeEach(() => {
  vi.useFakeTimers();
  holders = new QueryClient();
  queryFn.mockClear();
  noteArrival();
  vi.advanceTimersByTime(1);
});
afterEach(() => void vi.useRealTimers());

async function lookEachMinute(times: number, read: () => Promise<unknown>): Promise<number> {
  queryFn.mockClear();
  for (let time = 0; time < times; time += 1) {
    await vi.advanceTimersByTimeAsync(aMinute);
    await read();
  }
  return queryFn.mock.calls.length;
}

test('what can wait is asked for each fifth minute, and at once when somebody comes or something has changed', async () => {
  const read = () => readSeldom(holders, { queryKey, queryFn });
  await read();
  expect(await lookEachMinute(10, read)).toBe(2);
  noteArrival();
  expect(await lookEachMinute(1, read)).toBe(1);
  await holders.invalidateQueries({ queryKey });
  expect(await lookEachMinute(1, read)).toBe(1);
  expect(await lookEachMinute(1, read)).toBe(0);
});

test('a list that has grown long holds longer, also for whoever comes back', async () => {
  const read = () => readSeldom(holders, { queryKey, queryFn }, { always: () => 12 * aMinute });
  await read();
  noteArrival();
  expect(await lookEachMinute(11, read)).toBe(0);
  expect(await lookEachMinute(1, read)).toBe(1);
});

test('what is rarely read is kept for as long as it holds', async () => {
  const read = () => holders.fetchQuery({ queryKey, queryFn, ...rarelyRead });
  await read();
  expect(await lookEachMinute(14, read)).toBe(0);
});

test.each([
  ['that has 300 of them and gets push messages', 'active', 300, 5],
  ['that has 300 of them and no push messages', 'permissionDenied', 300, 10],
  ['that has few of them', 'active', 20, 10],
] as const)(
  'a pharmacy %s asks for its orders only as often as it has to',
  async (_where, status, orders, reads) => {
    pushStatusProvider.setState({ status });
    callAppRpc.mockResolvedValue(Array.from({ length: orders }, () => ({ status: 'COMPLETED' })));
    const [counter] = organisationWork(holders, 'PHARMACY', 'shop');
    await counter?.read();
    callAppRpc.mockClear();
    await lookEachMinute(10, async () => counter?.read());
    expect(callAppRpc).toHaveBeenCalledTimes(reads);
  },
);
