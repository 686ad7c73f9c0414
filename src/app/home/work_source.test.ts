import { QueryClient } from '@tanstack/react-query';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { noteArrival } from './latest_arrival';
import { rarelyRead, readSeldom } from './work_source';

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
