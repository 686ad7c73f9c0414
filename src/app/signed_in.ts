import { QueryObserver } from '@tanstack/react-query';
import { onboardingStateProvider } from '../core/account/onboarding';
import { addRoutes } from '../core/navigation/page_stack';
import { currentHolders } from '../core/state/holders';
import type { Onboarding } from './redirect';
import { routes } from './routes';

addRoutes(routes);

/** Reports the onboarding state and each of its changes; a reload counts as loading. */
export function followOnboarding(report: (onboarding: Onboarding) => void): () => void {
  const observer = new QueryObserver(currentHolders(), onboardingStateProvider);
  const update = ({ isFetching, error, data }: ReturnType<typeof observer.getCurrentResult>) => {
    if (isFetching) report({ is: 'loading' });
    else if (error || !data) report({ is: 'failed', failure: error });
    else report({ is: 'known', state: data });
  };
  const stop = observer.subscribe(update);
  update(observer.getCurrentResult());
  return stop;
}
