import { queryOptions, useQuery } from '@tanstack/react-query';
import type { NotificationTitleKey } from '../../../contract/connect/notification_title_key';
import { type OnboardingState, useOnboardingState } from '../../core/account/onboarding';
import type { PageLocation } from '../../core/navigation/paths';
import { sharedWork } from '../../core/state/shared_work';
import type { Wording } from '../../core/text/wording';

/** One kind of thing that waits for somebody who works here, and the page where it is done. */
export interface WaitingLine {
  label: Wording;
  count: number;
  /** The first of them: a patient's name, or what is to be done. */
  first?: string | null;
  isUrgent?: boolean;
  /** Where an organisation begins: there is nothing to count. */
  isFirstStep?: boolean;
  opens: PageLocation;
}

export interface WaitingWork {
  lines: WaitingLine[];
  /** The notifications that say the same. */
  told: NotificationTitleKey[];
}

type Account = Pick<OnboardingState, 'accountKind' | 'orgId'>;

/** Where to look for it differs from account to account, and comes in a file of its own after the rest. */
const waitingWorkProvider = (account: Account | null) =>
  queryOptions({
    queryKey: ['waiting_work', account?.accountKind, account?.orgId],
    queryFn: async ({ client }): Promise<WaitingWork> =>
      account
        ? (await import('./read_waiting_work')).readWaitingWork(client, account)
        : { lines: [], told: [] },
    ...sharedWork,
    // Two places on the page show it, one a little after the other.
    staleTime: 2_000,
  });

export const useWaitingWork = () => useQuery(waitingWorkProvider(useOnboardingState()));
