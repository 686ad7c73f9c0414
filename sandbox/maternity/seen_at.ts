import { observationTime } from '../../contract/observation_time';
import { addDays, instantOf } from '../engine/days';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';

const dayLength = 86_400_000;

/**
 * When something was seen that has come with that note. What was calm hours ago ends no danger that was measured since;
 * where nobody knows the hour, that was a day before.
 */
export function seenAt(
  { tables, clock }: World,
  patientId: string,
  note: string | null,
  arrivedAt = clock.now(),
): string {
  const late = observationTime.exec(note ?? '');
  if (!late) return arrivedAt;
  const [, time, day] = late;
  if (!time) return new Date(Date.parse(arrivedAt) - dayLength).toISOString();
  const hoursAhead = hoursAheadFor(tables, patientId);
  const arrivedOn = clock.dayOf(arrivedAt, hoursAhead);
  const dayOfMonth = Number.parseInt(day ?? arrivedOn.slice(8), 10);
  const days = Array.from({ length: 31 }, (_, before) => addDays(arrivedOn, -before));
  const seenOn = days.find((each) => Number(each.slice(8)) === dayOfMonth) ?? arrivedOn;
  const at = instantOf(seenOn, time, hoursAhead);
  if (at > arrivedAt) return arrivedAt;
  return at;
}
