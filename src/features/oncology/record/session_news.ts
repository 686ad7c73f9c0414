import type { TreatmentSessionRow } from '../../../../contract/oncology/record';
import { serverNow } from '../../../core/state/server_clock';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import type { Wording } from '../../../core/text/wording';

type News = 'moved' | 'cancelled' | 'planned';

const expected = 'SCHEDULED';

/** What a patient has to hear before she comes on a wrong day, or doesn't come at all; null where nothing changes for her. */
export function newsOf(
  session: Pick<TreatmentSessionRow, 'scheduled_at' | 'status'> | null,
  scheduledAt: string,
  status: string,
): News | null {
  const isAhead = (instant: string) => Date.parse(instant) > serverNow().getTime();
  if (session?.status !== expected) return status === expected && isAhead(scheduledAt) ? 'planned' : null;
  if (status === 'CANCELLED') return isAhead(session.scheduled_at) ? 'cancelled' : null;
  const isMoved = status === expected && Date.parse(scheduledAt) !== Date.parse(session.scheduled_at);
  return isMoved ? 'moved' : null;
}

export const doneWords: Readonly<Record<News, Wording>> = {
  moved: ['Séance déplacée', 'Session moved'],
  cancelled: ['Séance annulée', 'Session cancelled'],
  planned: ['Séance enregistrée', 'Session saved'],
};

/** What she reads of it. */
export function wordsOf(
  news: News,
  pickLocalized: PickLocalized,
  { fullMoment }: Format,
  session: { before: string; now: string; place: string },
): string {
  const now = fullMoment(new Date(session.now));
  if (news === 'planned') {
    const place = session.place.trim();
    return [
      pickLocalized(`Nouvelle séance : ${now}.`, `New session: ${now}.`),
      place && pickLocalized(`Lieu : ${place}.`, `Place: ${place}.`),
    ]
      .filter(Boolean)
      .join(' ');
  }
  const before = fullMoment(new Date(session.before));
  return news === 'moved'
    ? pickLocalized(
        `Votre séance du ${before} est déplacée. Nouvelle date : ${now}.`,
        `Your session on ${before} has been moved. New date: ${now}.`,
      )
    : pickLocalized(
        `Votre séance du ${before} est annulée.`,
        `Your session on ${before} has been cancelled.`,
      );
}
