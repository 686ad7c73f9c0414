import { observationTime } from '../../../contract/observation_time';
import {
  type DatedMoment,
  datedNow,
  isTimeLost,
  momentOf,
  proveClock,
  sameRound,
} from '../offline/written_moment';
import { localNow, localTime, serverNow } from '../state/server_clock';
import { formatDateText, formatIsoDate, formatTimeText } from '../text/dates';
import type { PickLocalized } from '../text/language';
import type { Sending } from './use_questions';

/** What was done at that time. */
const seenIt = ['Observé', 'Observed'] as const;
export const handedOver = ['Patient remis', 'Patient handed over'] as const;
type Done = typeof seenIt | typeof handedOver;

/** "Observé à 14:05", with the day where it isn't the one on which it arrives. Null stands for a time that nobody knows. */
export function observationNote(
  pickLocalized: PickLocalized,
  observedAt: Date | null,
  note: string,
  now = localNow(),
  [french, english]: Done = seenIt,
): string {
  const language = pickLocalized('fr', 'en');
  const time = () => {
    if (!observedAt)
      return pickLocalized(`${french} plus tôt, heure inconnue`, `${english} earlier, time unknown`);
    const isToday = formatIsoDate(observedAt) === formatIsoDate(now);
    const day = isToday ? '' : ` (${formatDateText(language, observedAt)})`;
    return `${pickLocalized(`${french} à`, `${english} at`)} ${formatTimeText(language, observedAt)}${day}`;
  };
  return [time(), note].filter(Boolean).join('. ');
}

/** Beyond it a report says when it was written, in milliseconds. */
const soon = 60_000;

/** For what has waited on this phone, and is filed under the time at which it arrives: its note, with its own time. */
export function noteOfWaiting(
  pickLocalized: PickLocalized,
  { at, ...written }: DatedMoment,
  note: string,
  longest: number,
): string {
  const moment = momentOf(at, written);
  const isLost = isTimeLost(at, written);
  if (!isLost && serverNow().getTime() - moment.getTime() < soon) return note;
  const timed = observationNote(pickLocalized, isLost ? null : localTime(moment), note);
  return timed.length > longest ? note : timed;
}

/** The note as it was typed. */
export const withoutTrueTime = (note: string): string => note.replace(observationTime, '');

/** The step under which a form keeps when it was first sent. */
export const observed = 'observed';

/**
 * For what the backend files under the time at which it arrives: where that is much later, or another try, the note says
 * when it was seen. With other values than `seen` it is another observation.
 */
export async function noteOfObservation(
  { steps, begun }: Pick<Sending, 'steps' | 'begun'>,
  pickLocalized: PickLocalized,
  seen: unknown = null,
  done: Done = seenIt,
): Promise<(note: string) => string> {
  const isOther = steps.wasDoneOtherwise(observed, seen);
  const isRepeated = observed in steps.done && !isOther;
  const { at, ...written } = await steps.once<DatedMoment>(
    observed,
    seen,
    () => (isOther ? null : begun) ?? datedNow(),
  );
  await proveClock([written]);
  const isLost = isTimeLost(at, written);
  const observedAt = momentOf(at, written);
  const isLate = isRepeated || isLost || serverNow().getTime() - observedAt.getTime() > sameRound;
  return (note) =>
    isLate
      ? observationNote(pickLocalized, isLost ? null : localTime(observedAt), note, localNow(), done)
      : note;
}
