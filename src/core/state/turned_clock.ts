import { readPreference, writePreference } from './preferences';
import { phoneClock } from './server_clock';

const key = 'tuvela.latest_time';
/** People and networks set a clock right by some moments. */
const usualCorrection = 2 * 60_000;

const latestShown = (): number => Number(readPreference(key));

/** Remembers how far this phone's clock has got, also without a network. */
export const noteTime = (): void => writePreference(key, String(Math.max(latestShown(), Date.now())));

/** What it has shown before it was compared says nothing any more: it may have been ahead. */
function beginAnew(): void {
  if (phoneClock.getState().behind != null) writePreference(key, String(Date.now()));
}
beginAnew();
phoneClock.subscribe(beginAnew);

/** What the clock has shown already, where somebody has turned it back since; null where it has only gone on. */
export function turnedBackFrom(): number | null {
  const shown = latestShown();
  return shown > Date.now() + usualCorrection ? shown : null;
}
