import type { ConsultationMode } from '../../contract/appointments';
import type { Clock } from '../engine/clock';
import { instantOf } from '../engine/days';
import { hoursAheadIn } from '../geo/local_time';
import type { Tables } from '../tables';
import { consultationWeek } from './consultation_week';
import type { Appointment } from './tables';

const slotLength = 30 * 60_000;
const dayLength = 86_400_000;

export const standing: Appointment['status'][] = ['requested', 'pending', 'accepted', 'confirmed'];

/** What begins in the half hour of a slot, or still lasts when it begins, takes it away. */
export const isTaken = (tables: Tables, userId: string, startsAt: string, exceptId?: string): boolean =>
  tables.appointments.find(
    (appointment) =>
      appointment.id !== exceptId &&
      appointment.practitionerUserId === userId &&
      standing.includes(appointment.status) &&
      Math.abs(Date.parse(appointment.startsAt) - Date.parse(startsAt)) < slotLength,
  ) !== undefined;

/** How many hours a professional's clock is ahead of UTC. */
export const hoursAheadAt = ({ professionals }: Tables, userId: string): number =>
  hoursAheadIn(professionals.get(userId)?.zoneCode);

/** The starts that a professional has published for a day, taken ones included. */
export function publishedSlots(
  tables: Tables,
  clock: Clock,
  userId: string,
  day: string,
  mode: ConsultationMode,
): string[] {
  const hoursAhead = hoursAheadAt(tables, userId);
  const weekday = new Date(`${day}T00:00:00Z`).getUTCDay() || 7;
  const at = (time: string) => Date.parse(instantOf(day, time, hoursAhead));
  return consultationWeek(tables, userId)
    .filter(
      (period) => period.weekday === weekday && (period.modes.length === 0 || period.modes.includes(mode)),
    )
    .flatMap(({ start, end }) =>
      Array.from({ length: Math.floor((at(end) - at(start)) / slotLength) }, (_, index) =>
        new Date(at(start) + index * slotLength).toISOString(),
      ),
    )
    .filter((startsAt) => startsAt > clock.now())
    .sort();
}

export const freeSlots = (
  tables: Tables,
  clock: Clock,
  userId: string,
  day: string,
  mode: ConsultationMode,
): string[] =>
  publishedSlots(tables, clock, userId, day, mode).filter((startsAt) => !isTaken(tables, userId, startsAt));

/** The calendar days from one on. */
export const daysFrom = (first: string, count: number): string[] =>
  Array.from({ length: count }, (_, index) =>
    new Date(Date.parse(first) + index * dayLength).toISOString().slice(0, 10),
  );
