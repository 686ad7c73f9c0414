import { type DatedMoment, datedNow, isTimeLost, momentOf, proveClock } from '../offline/written_moment';
import { localNow, localTime, serverNow } from '../state/server_clock';
import { formatDateText, formatIsoDate, formatTimeText } from '../text/dates';
import type { PickLocalized } from '../text/language';
import type { Sending } from './use_questions';

/** "Observé à 14:05", with the day where it isn't the one on which it arrives. Null stands for a time that nobody knows. */
export function observationNote(
  pickLocalized: PickLocalized,
  observedAt: Date | null,
  note: string,
  now = localNow(),
): string {
  const language = pickLocalized('fr', 'en');
  const time = () => {
    if (!observedAt)
      return pickLocalized('Observé plus tôt, heure inconnue', 'Observed earlier, time unknown');
    const isToday = formatIsoDate(observedAt) === formatIsoDate(now);
    const day = isToday ? '' : ` (${formatDateText(language, observedAt)})`;
    return `${pickLocalized('Observé à', 'Observed at')} ${formatTimeText(language, observedAt)}${day}`;
  };
  return [time(), note].filter(Boolean).join('. ');
}

const trueTime =
  /^(?:(?:Observé à|Observed at) \d\d:\d\d(?: \([^)]*\))?|Observé plus tôt, heure inconnue|Observed earlier, time unknown)(?:\. |$)/;

/** The note as it was typed. */
export const withoutTrueTime = (note: string): string => note.replace(trueTime, '');

/** The step under which a form keeps when it was first sent. */
export const observed = 'observed';

/** Who takes longer has seen it earlier than she sends it. */
const usualWriting = 15 * 60_000;

/**
 * For what the backend files under the time at which it arrives: where that is much later, or another try, the note says
 * when it was seen. With other values than `seen` it is another observation.
 */
export async function noteOfObservation(
  { steps, begun }: Pick<Sending, 'steps' | 'begun'>,
  pickLocalized: PickLocalized,
  seen: unknown = null,
): Promise<(note: string) => string> {
  const isOther = steps.wasDoneOtherwise(observed, seen);
  const isRepeated = observed in steps.done && !isOther;
  const first = await steps.once<DatedMoment | string>(
    observed,
    seen,
    () => (isOther ? null : begun) ?? datedNow(),
  );
  // Phones that are updated still hold a text.
  const { at, ...written } = typeof first === 'string' ? { at: first } : first;
  await proveClock([written]);
  const isLost = isTimeLost(at, written);
  const observedAt = momentOf(at, written);
  const isLate = isRepeated || isLost || serverNow().getTime() - observedAt.getTime() > usualWriting;
  return (note) =>
    isLate ? observationNote(pickLocalized, isLost ? null : localTime(observedAt), note) : note;
}
