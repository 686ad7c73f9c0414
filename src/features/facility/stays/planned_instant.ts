import { realTime } from '../../../core/state/server_clock';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import type { DayRange } from '../../../core/ui/fields/date_range';

const dayLength = 86_400_000;

/** The calendar day so many days from that one. */
export const dayFrom = (now: Date, days: number): string =>
  formatIsoDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() + days));

export const plannableDays = (now: Date): Required<DayRange> => ({
  first: dayFrom(now, 0),
  last: dayFrom(now, 365),
});

/** Another day than the next begins at eight in the morning; until one is chosen it is the same time tomorrow. */
export function plannedInstant(day: string | null, openedAt: Date): string {
  const chosen = day && parseDateText(`${day}T08:00`);
  return (chosen ? realTime(chosen) : new Date(openedAt.getTime() + dayLength)).toISOString();
}
