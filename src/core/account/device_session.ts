import { isBanned } from '../backend/auth_fetch';
import { readBackendClient } from '../backend/backend';
import { onSessionEndedElsewhere, readStoredSession, userIdOrNull } from '../backend/stored_session';
import { onUnknownCaller } from '../backend/unknown_caller';
import { AppError, toAppError } from '../errors/app_error';
import { isClosing } from '../platform/app_lifecycle';
import { repeatUntilReachable } from '../platform/network';
import { withTimeLimit } from '../platform/time_limit';
import { AuthRepository } from './auth_repository';
import { deviceIdentityProvider } from './device_identity';
import { forgetOutcome, openMailLink } from './mail_link';
import {
  isLatest,
  latestRequest,
  leave,
  longestStart,
  type SessionState,
  sessionProvider,
  setPhase,
  setSignedOut,
} from './session';
import type { SessionRegistration } from './session_registration';
import { cleanUpAfterSignOut } from './sign_out_clean_up';

/** How long somebody who has just signed in waits for the backend: she would have to do so again. */
const longestRegistration = 30_000;

let stopRepeating: (() => void) | null = null;

async function askForAccount(confirmReplace: boolean): Promise<SessionRegistration> {
  return AuthRepository.registerSession(await deviceIdentityProvider(), confirmReplace);
}

function settleRegistration(registration: SessionRegistration): void {
  switch (registration.kind) {
    case 'SessionActive':
      setPhase('active');
      otherTabs?.postMessage('registered');
      break;
    case 'SessionConflict':
      setPhase('conflict', { conflict: registration });
      break;
    case 'SessionDeviceRevoked':
      void cleanUpAfterSignOut('phoneRemoved', readStoredSession()?.user);
      leave({ notice: 'deviceRevoked' });
      break;
    case 'SessionAccountNotActive':
      leave({ notice: 'accountNotActive' });
      break;
  }
}

const refuse = (failure: unknown): void => leave({ error: toAppError(failure) });

/**
 * Ends a session from before if the failure says that the backend has. With a good token, only somebody else can have
 * done that. An outage, a slow line or a new kind of answer ends nothing.
 */
function leaveIfEnded(failure: unknown): boolean {
  const hasEnded = toAppError(failure).kind === 'sessionExpired';
  if (hasEnded) leave({ notice: 'endedElsewhere' });
  return hasEnded;
}

/** Why the backend's client has given the session up. */
const whyGivenUp = (): Partial<SessionState> =>
  isBanned() ? { notice: 'accountNotActive' } : { error: new AppError('sessionExpired', null) };

let startAgain: () => void = () => {};

/** Hands out what signs a device in; `start` finds out anew who is signed in. */
export function openDeviceSession(start: () => void) {
  startAgain = start;
  return DeviceSession;
}

const DeviceSession = {
  async start(own: number, link: URLSearchParams | null, hadSession: boolean): Promise<void> {
    try {
      if (link) await openMailLink(link);
      if (userIdOrNull()) await followAuthentication();
      if (!userIdOrNull()) {
        // The client may have found out that the session had ended before anybody listened to it.
        if (isLatest(own)) setSignedOut(hadSession ? whyGivenUp() : {});
        return;
      }
      const registration = await withTimeLimit(askForAccount(false), longestStart);
      if (isLatest(own)) settleRegistration(registration);
    } catch (failure) {
      if (!isLatest(own) || leaveIfEnded(failure)) return;
      setPhase('active');
      DeviceSession.repeatRegistration(own);
    }
  },

  /** Somebody who was signed in stays so without a network; the backend is asked as soon as there is one. */
  repeatRegistration(own: number): void {
    stopRepeating?.();
    const repeat = async () => {
      if (!isLatest(own)) {
        stop();
        return;
      }
      try {
        const registration = await askForAccount(false);
        if (!isLatest(own)) return;
        stop();
        settleRegistration(registration);
      } catch (failure) {
        if (isLatest(own)) leaveIfEnded(failure);
      }
    };
    const stop = repeatUntilReachable(repeat);
    stopRepeating = stop;
  },

  signIn: AuthRepository.signInWithPassword,

  async register(own: number, confirmReplace: boolean): Promise<void> {
    try {
      await followAuthentication();
      const registration = await withTimeLimit(askForAccount(confirmReplace), longestRegistration);
      if (!isLatest(own)) return;
      forgetOutcome();
      settleRegistration(registration);
    } catch (failure) {
      if (!isLatest(own)) return;
      // A reload cuts the request off; the next start asks again.
      if (isClosing()) DeviceSession.repeatRegistration(own);
      else refuse(failure);
    }
  },
};

let isAsking = false;

/**
 * Asks whether this device may still use the account: on every return to the application, and when the backend no
 * longer knows who is asking.
 */
export async function touchSessionOnResume(): Promise<void> {
  if (isAsking || sessionProvider.getState().phase !== 'active') return;
  isAsking = true;
  const own = latestRequest();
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
  if (!isLatest(own)) return;
  const isTold =
    registration?.kind === 'SessionDeviceRevoked' || registration?.kind === 'SessionAccountNotActive';
  if (isTold) settleRegistration(registration);
  else leave({ notice: 'endedElsewhere' });
}

let otherTabs: BroadcastChannel | null = null;

/** Hears of what another tab does with the session, and of a session that the backend no longer accepts. */
async function followAuthentication(): Promise<void> {
  const { auth } = await readBackendClient();
  if (otherTabs) return;
  otherTabs = new BroadcastChannel('tuvela.device');
  otherTabs.onmessage = () => {
    // The other tab has taken the account over for both.
    if (sessionProvider.getState().phase === 'conflict') startAgain();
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
    const storedUserId = userIdOrNull();
    if (event === 'SIGNED_OUT' && !storedUserId) {
      endSession(whyGivenUp());
    } else if (phase === 'active' && storedUserId && storedUserId !== userId) {
      // Another tab has signed somebody else in, and both tabs share one session.
      setTimeout(startAgain);
    }
  });
}
