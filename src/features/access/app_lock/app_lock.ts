import type { ComponentType } from 'react';
import { create } from 'zustand';
import { type SessionState, sessionProvider } from '../../../core/account/session';
import { currentFullLocation, useCurrentLocation } from '../../../core/navigation/page_stack';
import { pathOf } from '../../../core/navigation/route';
import { currentCallId, currentCallProvider } from '../../../core/platform/current_call';
import { readPreference, writePreference } from '../../../core/state/preferences';

/*
 * What the lock protects from. The PIN keeps out whoever picks up the phone: it covers all pages, and five wrong codes
 * end the session. Copies, drafts and photos lie encrypted, with a key that the browser never hands out, so that stolen
 * files are of no use elsewhere. The session's tokens don't: each request needs them at once, also the first one of an
 * emergency. Whoever reads the browser's storage on an unlocked phone has the session until another device ends it. The
 * content security policy keeps foreign scripts out.
 */

interface AppLock {
  lockState: 'unknown' | 'open' | 'locked' | 'setup';
  /** Whose lock it is; nothing that is known of it holds for anybody else. */
  loadedUser: string | null;
  biometricAvailable: boolean;
  biometricEnabled: boolean;
  /** Whoever comes back during a call can go on with it for a moment. */
  callGrace: boolean;
  /** Why the lock can't be shown; the cover stays meanwhile. */
  failure: unknown;
  /** What lies on the cover. It comes in a file of its own, which nobody needs before she has signed in. */
  Panel: ComponentType | null;
}

export const appLock = create<AppLock>(() => ({
  lockState: 'unknown',
  loadedUser: null,
  biometricAvailable: false,
  biometricEnabled: false,
  callGrace: false,
  failure: null,
  Panel: null,
}));

/** The browser keeps this with the session, and for as long, also when it clears all else for want of space. */
const holderKey = 'tuvela.lock_holder';

/** Whether the session that is stored here was locked with a PIN. */
export const isLockHolder = (userId: string): boolean => readPreference(holderKey) === userId;
export const setLockHolder = (userId: string | null): void => writePreference(holderKey, userId ?? '');

/** After a start the PIN can be typed while the backend is still being asked, which takes long on a bad line. */
export const isLockable = ({ phase, userId }: SessionState): boolean =>
  phase === 'active' || (phase === 'registering' && userId != null && isLockHolder(userId));

const isCallRoute = (location: string, callId: string | null): boolean =>
  callId != null && pathOf(location) === `/call/${callId}`;
export const isOnCallRoute = (): boolean => isCallRoute(currentFullLocation(), currentCallId());
export const isLockExempt = (): boolean => isOnCallRoute() || appLock.getState().callGrace;

/** Whether she who is signed in has shown that it is she; whoever answers a call hasn't yet. */
export function isUnlocked(): boolean {
  const { lockState, loadedUser } = appLock.getState();
  return lockState === 'open' && loadedUser === sessionProvider.getState().userId;
}

/** Whether the pages are out of reach: from the first moment of a session on, before anything has been read. */
export function useIsCovered(): boolean {
  const session = sessionProvider();
  const { callGrace } = appLock();
  const callId = currentCallProvider((call) => call.id);
  const isExempt = isCallRoute(useCurrentLocation(), callId) || callGrace;
  return isLockable(session) && !isUnlocked() && !isExempt;
}
