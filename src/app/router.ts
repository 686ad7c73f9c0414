import { mailLinkProvider, readPasswordLink } from '../core/account/mail_link';
import { sessionProvider } from '../core/account/session';
import { ignoreDoubleTaps } from '../core/navigation/double_tap';
import { lazyPage } from '../core/navigation/lazy_page';
import { refreshRedirect, startPageStack } from '../core/navigation/page_stack';
import type { PageLocation } from '../core/navigation/paths';
import { pathOf } from '../core/navigation/route';
import { shellRoutes } from './entrance/routes';
import { onboardingGate, watchOnboarding } from './onboarding_gate';
import { routerRedirect } from './redirect';

/**
 * The address that was opened before everything was known. The loading page takes its place meanwhile; then the
 * person finds herself where she was before a reload, or where a link leads.
 */
let startLocation: PageLocation | null = null;

const latePage = lazyPage(async () => (await import('./late_page')).LatePage);

function redirect(path: string): PageLocation | null {
  if (readPasswordLink()) return path === '/new-password' ? null : '/new-password';
  const { phase, notice, error } = sessionProvider.getState();
  const { onboarding } = onboardingGate.getState();
  const target = routerRedirect(path, phase, onboarding);
  // Why somebody was signed out, or what has become of a mailed link, is told where she goes on from there.
  const hasNews = notice !== 'none' || error != null || mailLinkProvider.getState().outcome != null;
  const isDecided = path === '/loading' && target != null;
  const wanted = startLocation;
  // It isn't kept for whoever signs in next.
  if (isDecided || phase === 'signedOut') startLocation = null;
  if (target === '/welcome' && hasNews) return '/sign-in';
  if (!isDecided) return target;
  const isAllowed = wanted != null && routerRedirect(pathOf(wanted), phase, onboarding) == null;
  return isAllowed ? wanted : target;
}

/** Opens the page that the address names, or the one where the person has to be. */
export function startRouter(): void {
  const locations = {
    routes: shellRoutes,
    redirect,
    unknownPage: (location: string, extra: unknown) => latePage({ location, extra }),
  };
  startPageStack(locations, (address) => {
    // It may name anything; what there isn't has a page of its own.
    if (redirect(pathOf(address)) === '/loading') startLocation = address as PageLocation;
  });
  ignoreDoubleTaps();
  void watchOnboarding();
  onboardingGate.subscribe(refreshRedirect);
  sessionProvider.subscribe((now, before) => {
    const isOther = now.phase !== before.phase || now.userId !== before.userId;
    // The backend has just answered, so what it couldn't be asked before can be asked now.
    if (isOther || onboardingGate.getState().onboarding.is === 'failed') void watchOnboarding();
    refreshRedirect();
  });
}
