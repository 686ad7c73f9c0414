import { create } from 'zustand';

/** A slow line makes that much of it, in milliseconds. */
const unnoticed = 2 * 60_000;
/** From then on the hours on the screen mislead people. */
const misleading = 30 * 60_000;

/**
 * How far this phone's clock is behind the backend's, in milliseconds; null before the first answer. People set their
 * phones by hand, and an empty battery may set them back by years.
 */
export const phoneClock = create<{ behind: number | null }>(() => ({ behind: null }));

export function compareClock({ headers }: Response): void {
  const behind = Date.parse(headers.get('date') ?? '') - Date.now();
  if (!Number.isNaN(behind)) phoneClock.setState({ behind: Math.abs(behind) < unnoticed ? 0 : behind });
}

/** What the clock of the backend showed when this phone's own showed that. */
export const serverTime = (ownTime: number): Date => new Date(ownTime + (phoneClock.getState().behind ?? 0));

/** The time for whatever is written as having happened now. */
export const serverNow = (): Date => serverTime(Date.now());

/** Whether to say that the hours here are wrong. */
export const useIsClockWrong = (): boolean =>
  phoneClock(({ behind }) => behind !== null && Math.abs(behind) >= misleading);
