import { create } from 'zustand';
import { forgetStoredSession, readStoredSession, userIdOrNull } from '../backend/stored_session';
import type { ToldFailure } from '../errors/tell_failure';
import type { SessionConflict } from './session_registration';
import { cleanUpAfterSignOut } from './sign_out_clean_up';

/*
 * How sessions end. Only the backend's own word ends one: what `register_session` and `current_user_id` answer, or a
 * refused renewal that names an ended session or a ban. No answer, 429, 5xx and a gateway's page are a missing network
 * (`mustBeOwnAnswer`). A token that ended earlier than the phone's clock says is renewed, and the request sent again
 * (`sendWithToken`); one tab at a time renews. From an ended session tables only hide everything, so that nothing found
 * counts once the backend still knows who asks (`noticeHiddenRows`). A sign-out removes the session from the phone
 * first and tells the backend once there is a network; no late answer brings it back.
 */

export type SessionPhase = 'initial' | 'signedOut' | 'registering' | 'conflict' | 'active';

/** Why somebody was signed out without asking for it. */
export type SignOutNotice = 'none' | 'endedElsewhere' | 'deviceRevoked' | 'accountNotActive' | 'lockLost';

export interface SessionState {
  phase: SessionPhase;
  /** The signed-in person; everything known about her is thrown away when this changes. */
  userId: string | null;
  conflict: SessionConflict | null;
  notice: SignOutNotice;
  error: ToldFailure | null;
  /** Who was signed in until then. */
  leaverId: string | null;
}

const nothingElse = { conflict: null, notice: 'none', error: null, leaverId: null } as const;
const signedOut: SessionState = { phase: 'signedOut', userId: null, ...nothingElse };

export const sessionProvider = create<SessionState>(() => ({
  phase: 'initial',
  userId: null,
  ...nothingElse,
}));

/** How long a start waits for the backend before it counts as out of reach. */
export const longestStart = 12_000;

/** Counts what was asked for last, so that a late answer can't undo it. */
let request = 0;
export const beginRequest = (): number => ++request;
export const isLatest = (own: number): boolean => own === request;
export const latestRequest = (): number => request;

export const setPhase = (phase: SessionPhase, more: Partial<SessionState> = {}) =>
  sessionProvider.setState({ phase, userId: userIdOrNull(), ...nothingElse, ...more });

export function setSignedOut(why: Partial<SessionState> = {}): void {
  beginRequest();
  const { userId: leaverId } = sessionProvider.getState();
  sessionProvider.setState({ ...signedOut, leaverId, ...why });
  if (leaverId) void cleanUpAfterSignOut('byItself');
}

/**
 * Ends the session on this device, whatever the network does; the backend hears of it afterwards. What tells it came
 * to this phone with the sign-in.
 */
export function leave(why: Partial<SessionState> = {}, hasAccount = true): void {
  const session = readStoredSession();
  forgetStoredSession();
  setSignedOut(why);
  if (!session) return;
  import('./device_goodbye').then(({ sayGoodbye }) => sayGoodbye(session, hasAccount)).catch(() => {});
}
