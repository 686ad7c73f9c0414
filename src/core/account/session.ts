import { create } from 'zustand';
import { readBackendClient } from '../backend/backend';
import { onSessionEndedElsewhere, readStoredSession } from '../backend/stored_session';
import { onUnknownCaller } from '../backend/unknown_caller';
import { AppError, toAppError } from '../errors/app_error';
import { isClosing } from '../platform/app_lifecycle';
import { repeatUntilReachable } from '../platform/network';
import { withTimeLimit } from '../platform/time_limit';
import { AuthRepository } from './auth_repository';
import { deviceIdentityProvider } from './device_identity';
import { mailLinkProvider, openMailLink, readMailLink } from './mail_link';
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
      otherTabs?.postMessage('registered');
      break;
    case 'SessionConflict':
      setPhase('conflict', { conflict: registration });
      break;
    case 'SessionDeviceRevoked':
      void cleanUpAfterSignOut();
      void leave({ notice: 'deviceRevoked' });
      break;
    case 'SessionAccountNotActive':
      void leave({ notice: 'accountNotActive' });
      break;
  }
}

function setSignedOut(why: Partial<SessionState>): void {
  request += 1;
  stopRepeating?.();
  sessionProvider.setState({ ...signedOut, ...why });
}

/** Ends the session on this device, whatever the network does; the backend hears of it afterwards. */
async function leave(why: Partial<SessionState> = {}, hasAccount = true): Promise<void> {
  const token = AuthRepository.signOut();
  setSignedOut(why);
  if (!token) return;
  if (hasAccount) await AuthRepository.logoutSession(token);
  await AuthRepository.endLogin(token);
}

const refuse = (failure: unknown): void => void leave({ error: toAppError(failure) });

/** The same for a session from before: with a good token, only somebody else can have ended it. */
function refuseEarlier(failure: unknown): void {
  if (toAppError(failure).kind === 'sessionExpired') void leave({ notice: 'endedElsewhere' });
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
  /** Finds out who is signed in when the application starts, and when another tab has changed it. */
  async start(): Promise<void> {
    const link = readMailLink();
    if (!readStoredSession() && !link) {
      sessionProvider.setState(signedOut);
      return;
    }
    const own = ++request;
    setPhase('registering');
    try {
      if (link) await openMailLink(link);
      if (currentUserId()) await followAuthentication();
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
      if (own !== request) return;
      // A reload cuts the request off; the next start asks again.
      if (isClosing()) repeatRegistration();
      else refuse(failure);
    }
  },

  /** The sign-out that a person asks for: nothing of her stays on this device. */
  async signOut(): Promise<void> {
    void leave();
    await cleanUpAfterSignOut();
  },

  /** Leaves the account to the device that has it. */
  cancelTakeover: (): void => void leave({}, false),

  signOutWithNotice: (notice: SignOutNotice): void => void leave({ notice }),
};

let isAsking = false;

/**
 * Asks whether this device may still use the account: on every return to the application, and when the backend no
 * longer knows who is asking.
 */
export async function touchSessionOnResume(): Promise<void> {
  if (isAsking || sessionProvider.getState().phase !== 'active') return;
  isAsking = true;
  const own = request;
  try {
    if (await AuthRepository.hasCurrentUser()) await AuthRepository.touchSession();
    else await learnWhyEnded(own);
  } catch {
  } finally {
    isAsking = false;
  }
}

/** The backend still tells a device that was removed, and the owner of a suspended account. */
async function learnWhyEnded(own: number): Promise<void> {
  const registration = await askForAccount(false).catch((failure) => {
    if (toAppError(failure).kind !== 'sessionExpired') throw failure;
    return null;
  });
  if (own !== request) return;
  const isTold =
    registration?.kind === 'SessionDeviceRevoked' || registration?.kind === 'SessionAccountNotActive';
  if (isTold) settleRegistration(registration);
  else SessionNotifier.signOutWithNotice('endedElsewhere');
}

let otherTabs: BroadcastChannel | null = null;

/** Hears of what another tab does with the session, and of a session that the backend no longer accepts. */
async function followAuthentication(): Promise<void> {
  const { auth } = await readBackendClient();
  if (otherTabs) return;
  otherTabs = new BroadcastChannel('tuvela.device');
  otherTabs.onmessage = () => {
    // The other tab has taken the account over for both.
    if (sessionProvider.getState().phase === 'conflict') void SessionNotifier.start();
  };
  const endSession = (why: Partial<SessionState>) => {
    if (sessionProvider.getState().phase !== 'signedOut') setSignedOut(why);
  };
  // The other tab has told the person why.
  onSessionEndedElsewhere(() => endSession({}));
  onUnknownCaller(touchSessionOnResume);
  auth.onAuthStateChange((event) => {
    const { phase, userId } = sessionProvider.getState();
    // What is stored counts: the event may be about a session that another one has followed.
    const storedUserId = currentUserId();
    if (event === 'SIGNED_OUT' && !storedUserId) {
      endSession({ error: new AppError('sessionExpired', null) });
    } else if (phase === 'active' && storedUserId && storedUserId !== userId) {
      // Another tab has signed somebody else in, and both tabs share one session.
      setTimeout(() => SessionNotifier.start());
    }
  });
}
