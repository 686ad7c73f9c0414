import { queryOptions } from '@tanstack/react-query';
import {
  type ConsultationMode,
  type ConsultationPeriodRow,
  consultationModes,
} from '../../../contract/appointments';
import { callAppRpc } from '../../core/backend/backend';
import { localNow } from '../../core/state/server_clock';
import { dayFrom, formatIsoDate, parseDateText } from '../../core/text/dates';

/** Others book in the meantime, so each look asks again. */
const readAtEachShowing = { staleTime: 0 };

const daysAhead = 21;

/** When a doctor consults; an empty list when she hasn't published it. */
export const practitionerWeekProvider = (doctorId: string) =>
  queryOptions({
    queryKey: ['practitioner_week', doctorId],
    queryFn: async () => (await callAppRpc('practitioner_week', { p_practitioner: doctorId })) ?? [],
  });

/** How many slots are free, by the day ("2027-01-31"). */
export const availableDaysProvider = (doctorId: string, mode: ConsultationMode) =>
  queryOptions({
    queryKey: ['available_days', doctorId, mode],
    queryFn: async () => {
      const days = await callAppRpc('available_days', {
        p_practitioner: doctorId,
        p_from: formatIsoDate(localNow()),
        p_days: daysAhead,
        p_mode: mode,
      });
      return new Map(days.map(({ day, free_slots }) => [formatIsoDate(mustBeDate(day)), free_slots ?? 0]));
    },
    ...readAtEachShowing,
  });

/** The starts of the free slots of a day. */
export const availableSlotsProvider = (doctorId: string, day: string, mode: ConsultationMode) =>
  queryOptions({
    queryKey: ['available_slots', doctorId, day, mode],
    queryFn: async () => {
      const slots = await callAppRpc('available_slots', {
        p_practitioner: doctorId,
        p_day: day,
        p_mode: mode,
      });
      return slots.map(({ starts_at }) => mustBeDate(starts_at));
    },
    ...readAtEachShowing,
  });

/** By the phone's own days: of one at a far practice some may fall on the next. */
export function slotsByDay(starts: readonly Date[]): [day: string, starts: Date[]][] {
  const days = new Map<string, Date[]>();
  for (const start of starts) {
    const day = formatIsoDate(start);
    days.set(day, [...(days.get(day) ?? []), start]);
  }
  return [...days];
}

function mustBeDate(text: string): Date {
  const date = parseDateText(text);
  if (!date) throw new TypeError(`"${text}" is no date`);
  return date;
}

/** The modes that a week offers; all of them when it names none. */
export function offeredModes(week: readonly ConsultationPeriodRow[]): readonly ConsultationMode[] {
  const named = new Set(week.flatMap((period) => period.modes));
  return named.size === 0 ? consultationModes : consultationModes.filter((mode) => named.has(mode));
}

/** Video where a week offers it, or else what it names first. */
export function usualMode(week: readonly ConsultationPeriodRow[]): ConsultationMode {
  const [first = 'VIDEO', ...others] = week.flatMap((period) => period.modes);
  return others.includes('VIDEO') ? 'VIDEO' : first;
}

/** This week and the next, from Monday on. */
export function calendarDays(now = localNow()): string[] {
  const sinceMonday = (now.getDay() + 6) % 7;
  return Array.from({ length: 14 }, (_, index) => formatIsoDate(dayFrom(now, index - sinceMonday)));
}
