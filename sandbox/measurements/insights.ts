/*
 * Sums up a patient's latest active readings in French sentences: one for each kind, an alert for
 * each that is out of the usual range, and one orientation for them all. Without any reading it
 * answers a single observation and neither alerts nor orientation.
 */
import { measurementTypes } from '../../contract/measurements/measurement_types';
import type { World } from '../engine/world';
import { isWithinRange, numbersText } from './ranges';
import type { Measurement } from './tables';

/** The latest reading of each kind, and which of them lie where they rarely do. */
export function measurementInsight({ tables, clock }: World, patientId: string) {
  const latest = new Map<string, Readonly<Measurement>>();
  for (const reading of tables.measurements.where((each) => each.patientId === patientId)) {
    const known = latest.get(reading.type);
    // Instants are compared as text; of two at the same instant the first one found stays.
    const isNewer = !known || reading.measuredAt > known.measuredAt;
    if (reading.status === 'ACTIVE' && isNewer) latest.set(reading.type, reading);
  }
  const readings = [...latest.values()];
  if (readings.length === 0) return { observations: ["Aucune mesure notée : il n'y a rien à expliquer."] };
  // Only the last day counts: a reading outside the safe range from two days ago still gives an
  // alert if it is unusual, but no emergency.
  const isDangerous = (reading: Measurement) =>
    reading.measuredAt > clock.now({ days: -1 }) && !isWithinRange(tables, reading, 'safe');
  const nameOf = ({ type }: Measurement) =>
    Object.entries(measurementTypes).find(([code]) => code === type)?.[1].name[0] ?? type;
  return {
    alerts: readings
      .filter((reading) => !isWithinRange(tables, reading, 'usual'))
      .map((reading) => `${nameOf(reading)} : hors des valeurs habituelles.`),
    observations: readings.map(
      (reading) => `${nameOf(reading)} : ${numbersText(reading).replaceAll('.', ',')} ${reading.unit}`,
    ),
    orientation: readings.some(isDangerous) ? 'EMERGENCY' : 'CONTACT_YOUR_DOCTOR',
  };
}
