import { type Query, type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query';
import { useState } from 'react';

interface Following<Data> {
  /** Whether something is still being prepared. */
  isPending: (data: Data) => boolean;
  /** How long it waits between two reads, in milliseconds. */
  pause: number;
  /** How often it reads by itself before somebody has to ask. */
  mostReads: number;
}

/** When to read again; a read that fails counts like any other and ends nothing. */
export function followReads<Data, Key extends QueryKey>({ isPending, pause, mostReads }: Following<Data>) {
  let before: number | null = null;
  return {
    refetchInterval({ state }: Query<Data, Error, Data, Key>): number | false {
      if (state.data === undefined || !isPending(state.data)) {
        before = null;
        return false;
      }
      const reads = state.dataUpdateCount + state.errorUpdateCount;
      before ??= reads;
      return reads - before < mostReads && pause;
    },
    /** Begins to count again. */
    followAnew() {
      before = null;
    },
  };
}

/** Reads again while an answer is being prepared and somebody looks. */
export function useFollowed<Data, Key extends QueryKey>(
  options: UseQueryOptions<Data, Error, Data, Key>,
  following: Following<Data>,
) {
  const [{ refetchInterval, followAnew }] = useState(() => followReads<Data, Key>(following));
  return { read: useQuery({ ...options, refetchInterval }), followAnew };
}
