import { callAppRpc } from '../backend/backend';
import { readStoredSession } from '../backend/stored_session';
import { phoneClock, serverNow, serverTime } from '../state/server_clock';
import { noteTime, turnedBackFrom } from '../state/turned_clock';

/** Beside a moment that this phone has written by itself. */
export interface WrittenMoment {
  /**
   * Nobody had compared the clock yet, or not since it was turned back. People set theirs by hand, an empty battery sets
   * it back by years, and it may have mended itself before anything is sent: that's why a time stands here that had
   * surely passed.
   */
  _unproven?: number;
}

/** No phone keeps the time to the minute. */
const usualError = 2 * 60_000;

/** When the backend issued the token that is in force. */
function latestKnownTime(): number {
  try {
    const [, claims = ''] = readStoredSession()?.access_token?.split('.') ?? [];
    return JSON.parse(atob(claims.replaceAll('-', '+').replaceAll('_', '/'))).iat * 1000 - usualError;
  } catch {
    return 0;
  }
}

/** For what somebody has told of earlier hours, in the time of this phone. */
export const writtenByOwnClock = (): WrittenMoment =>
  phoneClock.getState().behind == null ? { _unproven: 0 } : {};

/** For what is written down as having happened now. */
export function writtenNow(): WrittenMoment {
  const before = turnedBackFrom();
  noteTime();
  // It is written after that.
  if (before != null) return { _unproven: before + 1 };
  return phoneClock.getState().behind == null ? { _unproven: latestKnownTime() } : {};
}

/** A moment with what is known of the clock that told it. */
export interface DatedMoment extends WrittenMoment {
  at: string;
}

/** What was written longer ago than this, in milliseconds, was so then and not now. */
export const sameRound = 15 * 60_000;

export const datedNow = (): DatedMoment => ({ at: serverNow().toISOString(), ...writtenNow() });

/** A moment that is only kept on this phone. */
export interface TypedMoment extends DatedMoment {
  /** By the phone's own clock: before the first answer of the backend it alone tells how long ago that was. */
  own?: number;
}

export const typedNow = (): TypedMoment => ({ ...datedNow(), own: Date.now() });

/** When it was, as far as the clock of this phone tells; null where that can't be true. */
function trueTime(moment: string, { _unproven: known }: WrittenMoment): number | null {
  const now = serverNow().getTime();
  const written = Date.parse(moment);
  const taken = known === undefined ? written : serverTime(written).getTime();
  // Once the clock was compared, what is still to come was written by one that was ahead.
  const isKnown = known !== undefined && (known <= now || phoneClock.getState().behind == null);
  return taken > now || (isKnown && taken < known) ? null : taken;
}

/** Whether nobody can know any more when that was. */
export const isTimeLost = (moment: string, written: WrittenMoment): boolean =>
  written._unproven !== undefined && trueTime(moment, written) == null;

/**
 * By how many milliseconds a moment has to be moved. One that can't be true is taken for now: a dangerous value must not
 * count as an old one.
 */
export const errorOf = (moment: string, written: WrittenMoment): number =>
  (trueTime(moment, written) ?? serverNow().getTime()) - Date.parse(moment);

/** When it was by the clock of the backend, as far as anybody knows. */
export const momentOf = (moment: string, written: WrittenMoment): Date =>
  new Date(Date.parse(moment) + errorOf(moment, written));

export const movedBy = (moment: string, milliseconds: number): string =>
  new Date(Date.parse(moment) + milliseconds).toISOString();

/** Compares the clock before moments are sent that depend on it; it may have mended itself since the last answer. */
export async function proveClock(written: readonly WrittenMoment[]): Promise<void> {
  const isUnproven = written.some(({ _unproven }) => _unproven !== undefined);
  if (isUnproven || phoneClock.getState().behind == null) await callAppRpc('current_user_id');
}
