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

/** A chosen day begins at eight in the morning; without one somebody is expected a day after she was entered. */
export function plannedInstant(day: string | null, openedAt: Date): string {
  const chosen = day && parseDateText(`${day}T08:00`);
  return (chosen ? realTime(chosen) : new Date(openedAt.getTime() + dayLength)).toISOString();
}
