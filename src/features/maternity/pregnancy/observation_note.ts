import { localNow } from '../../../core/state/server_clock';
import { formatDateText, formatIsoDate, formatTimeText } from '../../../core/text/dates';
import type { PickLocalized } from '../../../core/text/language';

/** "Observé à 14:05", with the day where it isn't the one on which it arrives. */
export function observationNote(
  pickLocalized: PickLocalized,
  observedAt: Date,
  note: string,
  now = localNow(),
): string {
  const language = pickLocalized('fr', 'en');
  const time = formatTimeText(language, observedAt);
  const isToday = formatIsoDate(observedAt) === formatIsoDate(now);
  const day = isToday ? '' : ` (${formatDateText(language, observedAt)})`;
  return [`${pickLocalized('Observé à', 'Observed at')} ${time}${day}`, note].filter(Boolean).join('. ');
}

/** The note as it was typed. */
export const withoutTrueTime = (note: string): string =>
  note.replace(/^(?:Observé à|Observed at) \d\d:\d\d(?: \([^)]*\))?(?:\. |$)/, '');
