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

/** When this page began to count its milliseconds, which no change of the phone's clock touches, or a little earlier. */
let beginning: number | null = null;
/** The same by the phone's own clock, when both were compared. It changes when a phone sleeps: then pages count nothing. */
let ownBeginning = 0;
const presentBeginning = () => Date.now() - performance.now();
/** In milliseconds. */
const shortestSleep = 1_000;

export function compareClock({ headers }: Response): void {
  const date = Date.parse(headers.get('date') ?? '');
  const found = date - Date.now();
  if (Number.isNaN(found)) return;
  beginning = Math.max(beginning ?? 0, date - performance.now());
  ownBeginning = presentBeginning();
  const behind = Math.abs(found) < unnoticed ? 0 : found;
  const known = phoneClock.getState().behind;
  // The longer an answer takes, the less the phone seems to be behind.
  if (known == null || behind > known || behind <= known - unnoticed) phoneClock.setState({ behind });
}

/** What the clock of the backend showed when this phone's own showed that. */
export const serverTime = (ownTime: number): Date => new Date(ownTime + (phoneClock.getState().behind ?? 0));

/** The time for whatever is written as having happened now. */
export const serverNow = (): Date => serverTime(Date.now());

/**
 * The same for telling apart what the backend has filed under its own time: to the second, and never later than its
 * clock. Null before the first answer, also the first one after the phone has slept or its clock was set.
 */
export const exactServerNow = (): number | null =>
  beginning != null && Math.abs(presentBeginning() - ownBeginning) < shortestSleep
    ? beginning + performance.now()
    : null;

const anHour = 60 * 60_000;
const aQuarter = 15 * 60_000;
/** No zone is further from another one. */
const widestZones = 14 * anHour;
/** Of the country's two zones, as a phone tells them. */
const ownZones = [-60, -120];

/**
 * How wrong the zone of this phone is, in milliseconds, where its owner has set the hour around her by hand. A clock that
 * is wrong in a zone of the country's has stopped for a while, unless it is an hour off: then she has travelled with it.
 */
function wrongZone(): number {
  const behind = phoneClock.getState().behind ?? 0;
  const off = Math.abs(behind);
  const isSetByHand = ownZones.includes(new Date().getTimezoneOffset())
    ? Math.abs(off - anHour) < aQuarter / 2
    : off < widestZones;
  return isSetByHand ? Math.round(behind / aQuarter) * aQuarter : 0;
}

/** The day and the hour around whoever holds this phone, as its own calendar counts them. */
export const localNow = (): Date => (wrongZone() === 0 ? serverNow() : new Date());

/** When something really happens that stands there in this phone's calendar, such as the midnight before today. */
export const realTime = (local: Date | number): Date => new Date(Number(local) + wrongZone());

/** The way back: what the clocks around whoever holds this phone show then. */
export const localTime = (real: Date | number): Date => new Date(Number(real) - wrongZone());

/** Whether to say that the hours here are wrong. */
export const useIsClockWrong = (): boolean =>
  phoneClock(({ behind }) => behind != null && Math.abs(behind) >= misleading);
