import type { OnboardingState } from '../core/account/onboarding';
import type { SessionPhase } from '../core/account/session';
import type { ToldFailure } from '../core/errors/tell_failure';
import type { PageLocation, PagePath } from '../core/navigation/paths';

/** The onboarding state as far as it is known; a reload counts as loading. */
export type Onboarding =
  { is: 'loading' } | { is: 'failed'; error: ToldFailure } | { is: 'known'; state: OnboardingState };

const applicationPendingLocations = new Set<string>([
  '/application',
  '/support',
  '/legal',
  '/notifications',
  '/register-finish',
  '/identity',
  '/identity/submit',
  '/identity/account',
  '/personal-info',
  '/payments/kelapo',
] satisfies PagePath[]);
const profileCompletionLocations = new Set<string>([
  '/onboarding/profile',
  '/claim-record',
  '/identity',
  '/identity/submit',
  '/identity/account',
  '/support',
] satisfies PagePath[]);
const identityPendingLocations = new Set<string>([
  '/identity',
  '/identity/submit',
  '/identity/account',
  '/personal-info',
  '/claim-record',
  '/support',
  '/application',
] satisfies PagePath[]);
const signedOutLocations = new Set<string>([
  '/legal',
  '/sign-in',
  '/welcome',
  '/forgot-password',
] satisfies PagePath[]);
const entryLocations = new Set<string>([
  '/loading',
  '/sign-in',
  '/welcome',
  '/forgot-password',
  '/new-password',
  '/session-conflict',
] satisfies PagePath[]);
const alwaysOpenLocations = new Set<string>(['/emergency', '/legal', '/mfa'] satisfies PagePath[]);

const isSignUp = (path: string) => path.startsWith('/sign-up');
const isEntry = (path: string) => entryLocations.has(path) || isSignUp(path);
const stayIf = (allowed: boolean, otherwise: PageLocation) => (allowed ? null : otherwise);

/** Where somebody has to be instead of the path, or null when she may stay. */
export function routerRedirect(
  path: string,
  phase: SessionPhase,
  onboarding: Onboarding,
): PageLocation | null {
  switch (phase) {
    case 'initial':
      return stayIf(path === '/loading', '/loading');
    case 'registering':
      // On a weak line this lasts, and somebody in danger can't wait for it.
      return stayIf(path === '/loading' || path === '/emergency', '/loading');
    case 'signedOut':
      return stayIf(signedOutLocations.has(path) || isSignUp(path), '/welcome');
    case 'conflict':
      return stayIf(path === '/session-conflict', '/session-conflict');
    case 'active':
      if (alwaysOpenLocations.has(path) || path.startsWith('/call/')) return null;
      if (onboarding.is !== 'known')
        return stayIf(onboarding.is === 'failed' || path === '/loading', '/loading');
      return onboarding.state.isPatient
        ? redirectPatient(path, onboarding.state)
        : redirectProfessional(path, onboarding.state);
  }
}

/** Professionals and organisations. */
function redirectProfessional(path: string, state: OnboardingState): PageLocation | null {
  if (!state.hasAccountRecord) return stayIf(path === '/register-finish', '/register-finish');
  if (!state.approved) return stayIf(applicationPendingLocations.has(path), '/application');
  if (path === '/onboarding/profile') return stayIf(state.patientId == null, '/');
  return stayIf(!isEntry(path) && path !== '/register-finish', '/');
}

function redirectPatient(path: string, state: OnboardingState): PageLocation | null {
  if (state.patientId == null) return stayIf(profileCompletionLocations.has(path), '/onboarding/profile');
  if (state.identityStatus !== 'verified')
    return stayIf(identityPendingLocations.has(path) || path.startsWith('/records'), '/identity');
  return stayIf(!isEntry(path) && path !== '/onboarding/profile', '/');
}
