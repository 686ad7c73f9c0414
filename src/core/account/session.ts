import { create } from 'zustand';
import { readBackendClient } from '../backend/backend';
import { onSessionEndedElsewhere, readStoredSession } from '../backend/stored_session';
import { AppError, toAppError } from '../errors/app_error';
import { repeatUntilReachable } from '../platform/network';
import { withTimeLimit } from '../platform/time_limit';
import { AuthRepository } from './auth_repository';
import { deviceIdentityProvider } from './device_identity';
import { forgetMailLink, mailLinkProvider, readMailLink } from './mail_link';
import type { SessionConflict, SessionRegistration } from './session_registration';
import { cleanUpAfterSignOut } from './sign_out_clean_up';

export type SessionPhase = 'initial' | 'signedOut' | 'registering' | 'conflict' | 'active';

/** Why somebody was signed out without asking for it. */
export type SignOutNotice = 'none' | 'endedElsewhere' | 'deviceRevoked' | 'accountNotActive' | 'lockLost';

export interface SessionState {
  phase: SessionPhase;
  /** The signed-in person; everything known about her is thrown away when this changes. */
  userId: string | null;
  conflict: SessionConflict | null;
  notice: SignOutNotice;
  error: AppError | null;
}

const nothingElse = { conflict: null, notice: 'none', error: null } as const;
const signedOut: SessionState = { phase: 'signedOut', userId: null, ...nothingElse };
/** How long a start waits for the backend before it counts as out of reach. */
const longestStart = 12_000;
/** The same for somebody who has just signed in, and would have to do so again. */
const longestRegistration = 30_000;
/** How long a sign-out waits for the backend to hear of it. */
const longestGoodbye = 4_000;

export const sessionProvider = create<SessionState>(() => ({
  phase: 'initial',
  userId: null,
  ...nothingElse,
}));

/** Counts what was asked for last, so that a late answer can't undo it. */
let request = 0;
let stopRepeating: (() => void) | null = null;

const currentUserId = (): string | null => readStoredSession()?.user?.id ?? null;
const setPhase = (phase: SessionPhase, more: Partial<SessionState> = {}) =>
  sessionProvider.setState({ phase, userId: currentUserId(), ...nothingElse, ...more });

async function askForAccount(confirmReplace: boolean): Promise<SessionRegistration> {
  return AuthRepository.registerSession(await deviceIdentityProvider(), confirmReplace);
}

function settleRegistration(registration: SessionRegistration): void {
  switch (registration.kind) {
    case 'SessionActive':
      mailLinkProvider.setState({ outcome: null });
      setPhase('active');
      break;
    case 'SessionConflict':
      setPhase('conflict', { conflict: registration });
      break;
    case 'SessionDeviceRevoked':
      void cleanUpAfterSignOut();
      leave({ notice: 'deviceRevoked' });
      break;
    case 'SessionAccountNotActive':
      leave({ notice: 'accountNotActive' });
      break;
  }
}

function setSignedOut(why: Partial<SessionState>): void {
  request += 1;
  stopRepeating?.();
  sessionProvider.setState({ ...signedOut, ...why });
}

/** Ends the session on this device, whatever the network does. */
function leave(why: Partial<SessionState> = {}): void {
  AuthRepository.signOut();
  setSignedOut(why);
}

const refuse = (failure: unknown): void => leave({ error: toAppError(failure) });

/** The same for a session from before: with a good token, only somebody else can have ended it. */
function refuseEarlier(failure: unknown): void {
  if (toAppError(failure).kind === 'sessionExpired') leave({ notice: 'endedElsewhere' });
  else refuse(failure);
}

/** Somebody who was signed in stays so without a network; the backend is asked as soon as there is one. */
function repeatRegistration(): void {
  stopRepeating?.();
  const own = request;
  const repeat = async () => {
    try {
      const registration = await askForAccount(false);
      if (own !== request) return;
      stopRepeating?.();
      settleRegistration(registration);
    } catch (failure) {
      if (own === request && toAppError(failure).kind !== 'network') refuseEarlier(failure);
    }
  };
  const stop = repeatUntilReachable(repeat);
  stopRepeating = () => {
    stop();
    stopRepeating = null;
  };
}

export const SessionNotifier = {
  /** Finds out who is signed in when the application starts. */
  async start(): Promise<void> {
    const link = readMailLink();
    if (link && !link.code) {
      forgetMailLink();
      mailLinkProvider.setState({ outcome: 'refused' });
    }
    if (!readStoredSession() && !link?.code) {
      sessionProvider.setState(signedOut);
      return;
    }
    const own = ++request;
    setPhase('registering');
    try {
      if (link?.code) await signInByLink(link.code);
      await followAuthentication();
      if (!currentUserId()) {
        sessionProvider.setState(signedOut);
        return;
      }
      const registration = await withTimeLimit(askForAccount(false), longestStart);
      if (own === request) settleRegistration(registration);
    } catch (failure) {
      if (own !== request) return;
      if (toAppError(failure).kind === 'network' && currentUserId()) {
        setPhase('active');
        repeatRegistration();
      } else {
        refuseEarlier(failure);
      }
    }
  },

  /** Registers this device after a sign-in. */
  async registerSession(confirmReplace = false): Promise<void> {
    const own = ++request;
    setPhase('registering');
    try {
      await followAuthentication();
      const registration = await withTimeLimit(askForAccount(confirmReplace), longestRegistration);
      if (own === request) settleRegistration(registration);
    } catch (failure) {
      if (own === request) refuse(failure);
    }
  },

  /** The sign-out that a person asks for: nothing of her stays on this device. */
  async signOut(): Promise<void> {
    request += 1;
    await withTimeLimit(AuthRepository.logoutSession(), longestGoodbye).catch(() => {});
    await cleanUpAfterSignOut();
    leave();
  },

  /** Leaves the account to the device that has it. */
  cancelTakeover: (): void => leave(),

  signOutWithNotice: (notice: SignOutNotice): void => leave({ notice }),
};

/**
 * Asks whether another device has taken the account over: on every return to the application, and when the backend
 * no longer knows who is asking.
 */
export async function touchSessionOnResume(): Promise<void> {
  if (sessionProvider.getState().phase !== 'active') return;
  const own = request;
  try {
    if (await AuthRepository.hasCurrentUser()) await AuthRepository.touchSession();
    else if (own === request) SessionNotifier.signOutWithNotice('endedElsewhere');
  } catch {}
}

/**
 * The code is worth something only where the sign-up was made. Elsewhere, and when the backend can't be reached, the
 * link has proved the address all the same.
 */
async function signInByLink(code: string): Promise<void> {
  const exchange = async () => {
    const { auth } = await readBackendClient();
    const { error } = await auth.exchangeCodeForSession(code);
    if (error) throw error;
  };
  await withTimeLimit(exchange(), longestStart).catch(() =>
    mailLinkProvider.setState({ outcome: 'confirmed' }),
  );
  forgetMailLink();
}

let isFollowing = false;

/** Hears of what another tab does with the session, and of a session that the backend no longer accepts. */
async function followAuthentication(): Promise<void> {
  const { auth } = await readBackendClient();
  if (isFollowing) return;
  isFollowing = true;
  const endSession = (why: Partial<SessionState>) => {
    if (sessionProvider.getState().phase !== 'signedOut') setSignedOut(why);
  };
  // The other tab has told the person why.
  onSessionEndedElsewhere(() => endSession({}));
  auth.onAuthStateChange((event, session) => {
    const { phase, userId } = sessionProvider.getState();
    if (event === 'SIGNED_OUT') {
      endSession({ error: new AppError('sessionExpired', null) });
    } else if (phase === 'active' && session && session.user.id !== userId) {
      // Another tab has signed somebody else in, and both tabs share one session.
      setTimeout(() => SessionNotifier.registerSession());
    }
  });
}
