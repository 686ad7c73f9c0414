import { create } from 'zustand';
import { sessionProvider } from '../core/account/session';
import { tellFailure } from '../core/errors/tell_failure';
import { currentFullLocation } from '../core/navigation/page_stack';
import { loadOnce, retryPageFiles } from '../core/platform/late_files';
import type { Onboarding } from './redirect';

/** What is known of the signed-in person's onboarding; it decides where she may be. */
export const onboardingGate = create<{ onboarding: Onboarding }>(() => ({ onboarding: { is: 'loading' } }));

const report = (onboarding: Onboarding): void => onboardingGate.setState({ onboarding });

/** Its files come while the device is still being registered. */
const loadSignedIn = loadOnce(() => import('./signed_in'));

let stopWatching: (() => void) | null = null;
let watched = 0;

/** Follows the onboarding state of whoever is signed in, with the part of the application that she needs. */
export async function watchOnboarding(): Promise<void> {
  // Nothing can be lost here by starting again.
  if (currentFullLocation() === '/loading') retryPageFiles();
  const own = ++watched;
  stopWatching?.();
  stopWatching = null;
  report({ is: 'loading' });
  const { phase } = sessionProvider.getState();
  if (phase === 'registering') void loadSignedIn().catch(() => {});
  if (phase !== 'active') return;
  try {
    const { followOnboarding } = await loadSignedIn();
    if (own === watched) stopWatching = followOnboarding(report);
  } catch (failure) {
    const error = await tellFailure(failure);
    if (own === watched) report({ is: 'failed', error });
  }
}
