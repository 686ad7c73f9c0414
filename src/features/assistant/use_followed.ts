import {
  type DefaultError,
  type Query,
  type QueryKey,
  type UseQueryOptions,
  useQuery,
} from '@tanstack/react-query';
import { useRef } from 'react';

interface Following<Data> {
  /** Whether something is still being prepared. */
  isPending: (data: Data) => boolean;
  /** How long it waits between two reads, in milliseconds. */
  pause: number;
  /** How often it reads by itself before somebody has to ask. */
  mostReads: number;
}

/**
 * Reads again while an answer is being prepared and somebody looks. A read that fails counts like any other and
 * leaves what is shown. `followAnew` begins to count again.
 */
export function useFollowed<Data, Key extends QueryKey>(
  options: UseQueryOptions<Data, DefaultError, Data, Key>,
  { isPending, pause, mostReads }: Following<Data>,
) {
  const before = useRef<number | null>(null);
  const read = useQuery({
    ...options,
    refetchInterval({ state }: Query<Data, DefaultError, Data, Key>) {
      const reads = state.dataUpdateCount + state.errorUpdateCount;
      if (before.current === null || (state.data !== undefined && !isPending(state.data))) {
        before.current = reads;
      }
      const isAwaited = state.data !== undefined && isPending(state.data);
      return isAwaited && reads - before.current < mostReads && pause;
    },
  });
  const followAnew = () => {
    before.current = null;
  };
  return { read, followAnew };
}
