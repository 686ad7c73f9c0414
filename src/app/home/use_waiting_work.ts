import { queryOptions, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { type OnboardingState, useOnboardingState } from '../../core/account/onboarding';
import { onResume } from '../../core/platform/app_lifecycle';
import { sharedWork } from '../../core/state/shared_work';
import { hasRestedSince, noteArrival } from './latest_arrival';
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
    // Two places on the page show it, one a little after the other. Whoever comes back has just done some of it.
    staleTime: ({ state }) => (hasRestedSince(state.dataUpdatedAt) ? 2_000 : 0),
  });

let placesShown = 0;

export function useWaitingWork() {
  // Stands before the query, which looks at once.
  useEffect(() => {
    if (placesShown === 0) noteArrival();
    placesShown += 1;
    const stop = onResume(noteArrival);
    return () => {
      placesShown -= 1;
      stop();
    };
  }, []);
  return useQuery(waitingWorkProvider(useOnboardingState()));
}
