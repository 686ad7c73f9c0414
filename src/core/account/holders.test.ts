import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { AppError } from '../errors/app_error';
import { Refusal } from '../errors/refusal';
import { currentHolders } from './holders';

vi.hoisted(() => vi.stubGlobal('navigator', { onLine: true }));
afterEach(() => vi.useRealTimers());

test.each([
  ['a lost network', new TypeError('Failed to fetch'), 2],
  ['a refused procedure', Object.assign(new Error('FORBIDDEN'), { code: 'P0001' }), 1],
  ['a refused answer', new Refusal('FORBIDDEN'), 1],
  ['a row that nobody else may see', new AppError('forbidden', null), 1],
])('after %s a read is tried as often as that can help', async (name, failure, tries) => {
  vi.useFakeTimers();
  const queryFn = vi.fn(() => Promise.reject(failure));
  const stop = new QueryObserver(currentHolders(), { queryKey: [name], queryFn }).subscribe(() => {});
  await vi.advanceTimersByTimeAsync(10_000);
  stop();
  expect(queryFn).toHaveBeenCalledTimes(tries);
});
