/*
 * Gathers the active readings of one patient, newest first, and leaves to withoutLesserTotals what
 * to drop among those that share a day.
 */
import { withoutLesserTotals } from '../../contract/measurements/day_totals';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import type { Measurement } from './tables';

/** What of a patient's readings counts in sums and reports, the newest first. */
export function countedReadings(
  { tables, clock }: World,
  patientId: string,
  isWithin: (instant: string) => boolean = () => true,
): Measurement[] {
  const hoursAhead = hoursAheadFor(tables, patientId);
  const readings = tables.measurements
    .where(
      (reading) =>
        reading.patientId === patientId && reading.status === 'ACTIVE' && isWithin(reading.measuredAt),
    )
    .sort((one, other) => other.measuredAt.localeCompare(one.measuredAt));
  // The hours ahead decide the day: 23:30 UTC belongs to the next date for a patient one hour
  // ahead.
  return withoutLesserTotals(readings, ({ measuredAt }) => clock.dayOf(measuredAt, hoursAhead));
}
