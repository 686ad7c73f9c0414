import type { TreatmentSessionRow } from '../../../../contract/oncology/record';
import { serverNow } from '../../../core/state/server_clock';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import type { Wording } from '../../../core/text/wording';
import { earlierDate } from './moved_session';

/** When and where a patient is expected, if she is. */
export type Expected = Pick<TreatmentSessionRow, 'scheduled_at' | 'status' | 'place'>;

/** The same as it stands in her record. */
type Saved = Expected & Pick<TreatmentSessionRow, 'notes'>;

type News = 'planned' | 'moved' | 'placed' | 'cancelled';

const placeOf = ({ place }: Expected): string => place?.trim() ?? '';

export const hasOtherDate = (before: Expected, now: Expected): boolean =>
  Date.parse(now.scheduled_at) !== Date.parse(before.scheduled_at);

/** What a patient has to hear, or she comes on a wrong day, to a wrong place, or not at all; null where nothing changes. */
export function newsOf(before: Saved | null, now: Expected): News | null {
  const isAhead = ({ scheduled_at }: Expected) => Date.parse(scheduled_at) > serverNow().getTime();
  const isExpected = now.status === 'SCHEDULED';
  // Also when it was cancelled or moved before: where that answer was lost, nobody has told her.
  if (before && now.status === 'CANCELLED') return isAhead(before) ? 'cancelled' : null;
  if (before?.status !== 'SCHEDULED') return isExpected && isAhead(now) ? 'planned' : null;
  if (!isExpected || !(isAhead(before) || isAhead(now))) return null;
  if (hasOtherDate(before, now) || earlierDate(before.notes)) return 'moved';
  return placeOf(now) && placeOf(now) !== placeOf(before) ? 'placed' : null;
}

export const doneWords: Readonly<Record<News, Wording>> = {
  planned: ['Séance enregistrée', 'Session saved'],
  moved: ['Séance déplacée', 'Session moved'],
  placed: ['Séance enregistrée', 'Session saved'],
  cancelled: ['Séance annulée', 'Session cancelled'],
};

/** What she reads of it. */
export function wordsOf(
  pickLocalized: PickLocalized,
  { fullMoment, zone }: Format,
  before: Saved | null,
  now: Expected,
): string {
  const old = (before ?? now).scheduled_at;
  const oldDay = fullMoment(new Date(old));
  const movedFrom = (before && !hasOtherDate(before, now) && earlierDate(before.notes)) || oldDay;
  const present = fullMoment(new Date(now.scheduled_at)) + zone(now.scheduled_at);
  const news = newsOf(before, now);
  const told = {
    planned: pickLocalized(`Nouvelle séance : ${present}.`, `New session: ${present}.`),
    moved: pickLocalized(
      `Votre séance du ${movedFrom} est déplacée. Nouvelle date : ${present}.`,
      `Your session on ${movedFrom} has been moved. New date: ${present}.`,
    ),
    placed:
      before && placeOf(before)
        ? pickLocalized(
            `Votre séance a lieu ailleurs : ${present}.`,
            `Your session takes place elsewhere: ${present}.`,
          )
        : pickLocalized(`Votre séance : ${present}.`, `Your session: ${present}.`),
    cancelled: pickLocalized(
      `Votre séance est annulée : ${oldDay}${zone(old)}.`,
      `Your session has been cancelled: ${oldDay}${zone(old)}.`,
    ),
  }[news ?? 'planned'];
  const place = news !== 'cancelled' && placeOf(now);
  return place ? `${told} ${pickLocalized(`Lieu : ${place}.`, `Place: ${place}.`)}` : told;
}
