import { convertMeasurement } from '../../contract/measurements/measurement_types';
import type { MeasurementStatistic } from '../../contract/measurements/smart_health';
import type { Measurement } from './tables';

const rounded = (value: number): number => Math.round(value * 10) / 10;
const meanOf = (values: readonly number[]): number =>
  values.reduce((sum, value) => sum + value, 0) / values.length;

/** Fewer readings don't say what is usual for somebody. */
const fewestBefore = 5;

/** Whether a value lies further from the earlier ones than these from each other, and by more than a trifle. */
function isUnusual(value: number, before: readonly number[]): boolean {
  if (before.length < fewestBefore) return false;
  const mean = meanOf(before);
  const spread = Math.sqrt(meanOf(before.map((each) => (each - mean) ** 2)));
  return Math.abs(value - mean) > Math.max(2 * spread, Math.abs(mean) * 0.05);
}

/** What the readings of one type say of each other, the newest first. */
export function statisticOf(type: string, readings: [Measurement, ...Measurement[]]): MeasurementStatistic {
  const [{ unit }] = readings;
  const [last = 0, ...before] = readings.map((reading) =>
    convertMeasurement(type, reading.value, reading.unit, unit),
  );
  const values = [last, ...before];
  return {
    type,
    count: values.length,
    mean: rounded(meanOf(values)),
    unit,
    min: Math.min(...values),
    max: Math.max(...values),
    first: values.at(-1) ?? last,
    last,
    unusual_last_value: isUnusual(last, before),
  };
}

const sameMoment = 5 * 60_000;

/** Whether two readings of the same moment can't both be right. */
function contradicts(reading: Measurement, before: Measurement): boolean {
  if (Date.parse(reading.measuredAt) - Date.parse(before.measuredAt) > sameMoment) return false;
  const value = convertMeasurement(reading.type, before.value, before.unit, reading.unit);
  return Math.abs(reading.value - value) > 0.3 * Math.max(reading.value, value);
}

/** How often two readings of one type, the newest first, can't both be right. */
export function inconsistentPairs(readings: readonly Measurement[]): number {
  /** One eye says nothing about the other. */
  const latest = new Map<unknown, Measurement>();
  return readings.toReversed().filter((reading) => {
    const eye = reading.context?.eye;
    const before = latest.get(eye);
    latest.set(eye, reading);
    return before && contradicts(reading, before);
  }).length;
}
