import type { StepsDone } from '../backend/steps_done';
import { isTimeLost, momentOf, proveClock, type WrittenMoment, writtenNow } from '../offline/written_moment';
import { localNow, localTime, serverNow } from '../state/server_clock';
import { formatDateText, formatIsoDate, formatTimeText } from '../text/dates';
import type { PickLocalized } from '../text/language';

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

interface Observed extends WrittenMoment {
  at: string;
}

/**
 * For what the backend files under the time at which it arrives: what another try sends says in its note when the first
 * one was. With other values than `seen` it is another observation.
 */
export async function noteOfObservation(
  steps: StepsDone,
  pickLocalized: PickLocalized,
  seen: unknown = null,
): Promise<(note: string) => string> {
  const isLate = observed in steps.done && !steps.wasDoneOtherwise(observed, seen);
  const first = await steps.once<Observed | string>(observed, seen, () => ({
    at: serverNow().toISOString(),
    ...writtenNow(),
  }));
  if (!isLate) return (note) => note;
  // Phones that are updated still hold a text.
  const { at, ...written } = typeof first === 'string' ? { at: first } : first;
  await proveClock([written]);
  const observedAt = isTimeLost(at, written) ? null : localTime(momentOf(at, written));
  return (note) => observationNote(pickLocalized, observedAt, note);
}
