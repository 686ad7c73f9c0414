import { QueryObserver } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { onboardingStateProvider } from '../core/account/onboarding';
import { sessionProvider } from '../core/account/session';
import { refreshRedirect, startPageStack } from '../core/navigation/page_stack';
import { pathOf, type Route } from '../core/navigation/route';
import { currentHolders } from '../core/state/holders';
import { type Onboarding, routerRedirect } from './redirect';

let onboarding: Onboarding = { is: 'loading' };
let stopWatching: (() => void) | null = null;

/** Follows the onboarding state of whoever is signed in; every change asks again where she may be. */
function watchOnboarding(): void {
  stopWatching?.();
  onboarding = { is: 'loading' };
  if (sessionProvider.getState().phase !== 'active') return;
  const observer = new QueryObserver(currentHolders(), onboardingStateProvider);
  const update = ({ isFetching, isError, data }: ReturnType<typeof observer.getCurrentResult>) => {
    if (isFetching) onboarding = { is: 'loading' };
    else if (isError || !data) onboarding = { is: 'failed' };
    else onboarding = { is: 'known', state: data };
    refreshRedirect();
  };
  stopWatching = observer.subscribe(update);
  update(observer.getCurrentResult());
}

/**
 * The address with which the application was opened. The loading page takes its place until everything is known;
 * then the person finds herself where she was before a reload.
 */
let startLocation: string | null = null;

function redirect(path: string): string | null {
  const { phase } = sessionProvider.getState();
  const target = routerRedirect(path, phase, onboarding);
  if (path !== '/loading' || target === null) return target;
  const wanted = startLocation;
  startLocation = null;
  const isAllowed = wanted !== null && routerRedirect(pathOf(wanted), phase, onboarding) === null;
  return isAllowed ? wanted : target;
}

export function startRouter(routes: readonly Route[], unknownPage: ReactNode): void {
  startPageStack({ routes, redirect, unknownPage }, (address) => {
    if (address === '/') return '/loading';
    startLocation = address;
    return address;
  });
  watchOnboarding();
  sessionProvider.subscribe((now, before) => {
    if (now.phase !== before.phase || now.userId !== before.userId) watchOnboarding();
    refreshRedirect();
  });
}
