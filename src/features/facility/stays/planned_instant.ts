import { realTime } from '../../../core/state/server_clock';
import { dayFrom, formatIsoDate, parseDateText } from '../../../core/text/dates';
import type { DayRange } from '../../../core/ui/fields/date_range';

const dayLength = 86_400_000;

export const dayTextFrom = (now: Date, days: number): string => formatIsoDate(dayFrom(now, days));

export const plannableDays = (now: Date): Required<DayRange> => ({
  first: formatIsoDate(now),
  last: dayTextFrom(now, 365),
});

/** Another day than the next begins at eight in the morning; until one is chosen it is the same time tomorrow. */
export function plannedInstant(day: string | null, openedAt: Date): string {
  const chosen = day && parseDateText(`${day}T08:00`);
  return (chosen ? realTime(chosen) : new Date(openedAt.getTime() + dayLength)).toISOString();
}
