import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { type OnboardingState, useOnboardingState } from '../../core/account/onboarding';
import { onResume } from '../../core/platform/app_lifecycle';
import { sharedWork } from '../../core/state/shared_work';
import { noteArrival } from './latest_arrival';
import type { WaitingWork } from './work_source';

type Account = Pick<OnboardingState, 'accountKind' | 'orgId'>;

/** Where to look for it differs from account to account, and comes in a file of its own after the rest. */
const waitingWorkProvider = (account: Account | null) =>
  queryOptions({
    queryKey: ['waiting_work', account?.accountKind, account?.orgId],
    queryFn: async ({ client, queryKey }): Promise<WaitingWork> =>
      account
        ? (await import('./read_waiting_work')).readWaitingWork(client, account, queryKey)
        : { lines: [], told: [], answers: [] },
    ...sharedWork,
    // Two places on the page show it, one a little after the other.
    staleTime: 2_000,
  });

let placesShown = 0;

export function useWaitingWork() {
  const holders = useQueryClient();
  // Stands before the query, which looks at once.
  useEffect(() => {
    if (placesShown === 0) {
      noteArrival();
      // Whoever comes back may have done some of it, however quickly.
      void holders.invalidateQueries({ queryKey: ['waiting_work'], refetchType: 'none' });
    }
    placesShown += 1;
    const stop = onResume(noteArrival);
    return () => {
      placesShown -= 1;
      stop();
    };
  }, [holders]);
  return useQuery(waitingWorkProvider(useOnboardingState()));
}
