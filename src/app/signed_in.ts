import { QueryObserver } from '@tanstack/react-query';
import { currentHolders } from '../core/account/holders';
import {
  loadOnboardingState,
  type OnboardingState,
  onboardingStateProvider,
} from '../core/account/onboarding';
import { toAppError } from '../core/errors/app_error';
import { addRoutes, currentFullLocation, goTo } from '../core/navigation/page_stack';
import { onResume, whenIdle } from '../core/platform/app_lifecycle';
import { repeatUntilReachable } from '../core/platform/network';
import { withTimeLimit } from '../core/platform/time_limit';
import { professionalHome } from './home/professional_home';
import { readHomeAhead } from './home/read_home_ahead';
import { home } from './home/routes';
import type { Onboarding } from './redirect';
import { startRootServices } from './root_services';
import { routes } from './routes';

addRoutes(routes);
startRootServices();
home.loadAhead();

/** How long a person whose place is known waits for the home page's first answers. */
const longestWait = 400;

/** Finds out how things are now, without closing what somebody has opened who started without a network. */
async function catchUp(): Promise<void> {
  const holders = currentHolders();
  const now = await loadOnboardingState().catch(() => null);
  if (!now) return;
  holders.setQueryData(onboardingStateProvider.queryKey, now);
  await holders.refetchQueries({ predicate: ({ state }) => state.status === 'error' });
}

/** What nobody waits for comes after the page. */
const loadAfterwards = () => import('./once_known');

/** Only whoever applies, or has applied, has any; what knows them comes with her first look. */
async function findUnsent(state: OnboardingState): Promise<boolean> {
  if (state.isPatient) return false;
  const look = () =>
    import('../features/dossier/filing/kept_application')
      .then(({ hasUnsentApplication }) => hasUnsentApplication(state))
      .catch(() => false);
  if (!state.approved) return look();
  // What this phone has kept of hers is only removed.
  whenIdle(() => void look());
  return false;
}

/** Reports the onboarding state and each of its changes; a reload counts as loading. */
export function followOnboarding(report: (onboarding: Onboarding) => void): () => void {
  const observer = new QueryObserver(currentHolders(), onboardingStateProvider);
  let latest = 0;
  let stopAsking: (() => void) | null = null;
  const update = async ({ isFetching, error, data }: ReturnType<typeof observer.getCurrentResult>) => {
    const own = ++latest;
    stopAsking?.();
    stopAsking = data?.isKept ? repeatUntilReachable(catchUp) : null;
    if (isFetching) report({ is: 'loading' });
    else if (error || !data) report({ is: 'failed', error: toAppError(error) });
    else {
      if (!data.isPatient) professionalHome.loadAhead();
      await withTimeLimit(homeIsRead, longestWait).catch(() => {});
      const hasUnsent = await findUnsent(data);
      if (own !== latest) return;
      report({ is: 'known', state: data });
      whenIdle(() => {
        loadAfterwards()
          .then((file) => file.followOnceKnown(data))
          .catch(() => {});
      });
      if (hasUnsent && currentFullLocation() === '/application') goTo('/register-finish');
    }
  };
  const stop = observer.subscribe(update);
  const stopNoticing = onResume(() => {
    loadAfterwards()
      .then((file) => file.noticeApproval())
      .catch(() => {});
  });
  const homeIsRead = readHomeAhead();
  void update(observer.getCurrentResult());
  return () => {
    latest += 1;
    stopAsking?.();
    stopNoticing();
    stop();
  };
}
