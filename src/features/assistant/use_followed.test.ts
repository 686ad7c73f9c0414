import { environmentManager, QueryClient, QueryObserver } from '@tanstack/react-query';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { followReads } from './use_followed';

// Elsewhere than in a browser nothing is read again.
beforeEach(() => {
  environmentManager.setIsServer(() => false);
  vi.useFakeTimers();
});
afterEach(() => void vi.useRealTimers());

test('what is being prepared is read on after failures, but not for ever', async () => {
  const read = vi.fn(async () => 'PENDING');
  const { refetchInterval, followAnew } = followReads<string, string[]>({
    isPending: (status) => status === 'PENDING',
    pause: 1000,
    mostReads: 4,
  });
  const holders = new QueryClient();
  const options = { queryKey: ['analysis'], queryFn: read, retry: false, refetchInterval };
  const observer = new QueryObserver<string, Error, string, string, string[]>(holders, options);
  const stop = observer.subscribe(() => {});
  await vi.advanceTimersByTimeAsync(1500);
  expect(read).toHaveBeenCalledTimes(2);
  read.mockRejectedValueOnce(new Error('Failed to fetch'));
  await vi.advanceTimersByTimeAsync(1000);
  expect(observer.getCurrentResult()).toMatchObject({ data: 'PENDING', isError: true });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(read).toHaveBeenCalledTimes(5);

  followAnew();
  read.mockResolvedValueOnce('PENDING').mockResolvedValue('COMPLETED');
  await observer.refetch();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(read).toHaveBeenCalledTimes(7);
  stop();
});
