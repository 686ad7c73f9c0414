import { type QueryClient, useQuery } from '@tanstack/react-query';
import { type HomeSummary, homeSummaryProvider } from '../../core/account/home_summary';
import {
  type OnboardingState,
  onboardingStateProvider,
  useOnboardingState,
} from '../../core/account/onboarding';
import {
  hasProfessionalSpace,
  type WorkspaceAccess,
  workspaceAccessProvider,
} from '../../core/account/workspace_access';
import { noteArrival } from './latest_arrival';

/** What both dashboards are chosen and filled by. What couldn't be read counts as not there. */
export interface HomeState {
  onboarding: OnboardingState | null;
  summary: HomeSummary | null;
  hasProfessionalSpace: boolean;
  access: WorkspaceAccess | undefined;
}

export function useHomeState(): HomeState {
  const onboarding = useOnboardingState();
  const { data: summary = null } = useQuery(homeSummaryProvider);
  const { data: access } = useQuery(workspaceAccessProvider);
  return {
    onboarding,
    summary,
    hasProfessionalSpace: access !== undefined && hasProfessionalSpace(access),
    access,
  };
}

/**
 * Reads again whatever the page shows, without making anybody wait. The onboarding state is left out: while it
 * loads, everybody is sent to the loading page.
 */
export async function refreshHome(holders: QueryClient): Promise<void> {
  noteArrival();
  const [onboarding] = onboardingStateProvider.queryKey;
  void holders.invalidateQueries({
    type: 'active',
    predicate: ({ queryKey: [name] }) => name !== onboarding,
  });
}
