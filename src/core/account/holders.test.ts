import { QueryObserver } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { AppError } from '../errors/app_error';
import { Refusal } from '../errors/refusal';
import { currentHolders } from './holders';

vi.hoisted(() => vi.stubGlobal('navigator', { onLine: true }));
afterEach(() => {
  vi.useRealTimers();
  Object.assign(navigator, { onLine: true });
});

test.each([
  ['a lost answer', new TypeError('Failed to fetch'), 2],
  ['a start in flight mode', new TypeError('Failed to fetch'), 1, false],
  ['a refused procedure', Object.assign(new Error('FORBIDDEN'), { code: 'P0001' }), 1],
  ['a refused answer', new Refusal('FORBIDDEN'), 1],
  ['a row that nobody else may see', new AppError('forbidden', null), 1],
])('after %s a read is tried as often as that can help', async (name, failure, tries, onLine = true) => {
  Object.assign(navigator, { onLine });
  vi.useFakeTimers();
  const queryFn = vi.fn(() => Promise.reject(failure));
  const stop = new QueryObserver(currentHolders(), { queryKey: [name], queryFn }).subscribe(() => {});
  await vi.advanceTimersByTimeAsync(10_000);
  stop();
  expect(queryFn).toHaveBeenCalledTimes(tries);
});
