import { callAppRpc } from '../../../core/backend/backend';
import { readStoredSession } from '../../../core/backend/stored_session';
import { phoneClock, serverNow, serverTime } from '../../../core/state/server_clock';

/** Beside a moment that this phone has written by itself. */
export interface WrittenMoment {
  /**
   * Nobody had compared the clock yet. People set theirs by hand, an empty battery sets it back by years, and it may
   * have mended itself before anything is sent: that's why a time stands here that had surely passed.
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
  phoneClock.getState().behind === null ? { _unproven: 0 } : {};

/** For what is written down as having happened now. */
export const writtenNow = (): WrittenMoment =>
  phoneClock.getState().behind === null ? { _unproven: latestKnownTime() } : {};

/**
 * By how many milliseconds a moment has to be moved. One that can't be true is taken for now: a dangerous value must not
 * count as an old one.
 */
export function errorOf(moment: string, { _unproven: known }: WrittenMoment): number {
  const written = Date.parse(moment);
  const now = serverNow().getTime();
  const taken = known === undefined ? written : serverTime(written).getTime();
  return (taken > now || taken < (known ?? 0) ? now : taken) - written;
}

export const movedBy = (moment: string, milliseconds: number): string =>
  new Date(Date.parse(moment) + milliseconds).toISOString();

/** Compares the clock before moments are sent that depend on it; it may have mended itself since the last answer. */
export async function proveClock(written: readonly WrittenMoment[]): Promise<void> {
  const isUnproven = written.some(({ _unproven }) => _unproven !== undefined);
  if (isUnproven || phoneClock.getState().behind === null) await callAppRpc('current_user_id');
}
