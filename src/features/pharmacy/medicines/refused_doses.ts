import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { keptQueue } from '../../../core/offline/kept_queue';
import type { WaitingDose } from './dose_outbox';

/** What was recorded without a network, and the backend hasn't kept. */
export interface RefusedDose extends WaitingDose {
  /** Somebody else has recorded the same dose: it may have been taken twice. */
  isSecond: boolean;
}

/** What its author still has to hear. */
export const refusedDoses = keptQueue<RefusedDose>('tuvela.refused_doses.v1');

const refusedDosesProvider = queryOptions({
  queryKey: ['refused_doses'],
  queryFn: () => refusedDoses.read(),
  staleTime: 0,
});

export function useRefusedDoses(): readonly RefusedDose[] {
  const holders = useQueryClient();
  useEffect(
    () => refusedDoses.onChange(() => void holders.invalidateQueries(refusedDosesProvider)),
    [holders],
  );
  return useQuery(refusedDosesProvider).data ?? [];
}
