import type { MeasurementRow } from './measurements';

const firstTypes = [
  'BLOOD_PRESSURE',
  'HEART_RATE',
  'BODY_TEMPERATURE',
  'SPO2',
  'BLOOD_GLUCOSE',
  'BODY_WEIGHT',
  'RESPIRATORY_RATE',
];
const mostTypes = 6;

export interface VitalSign {
  type: string;
  /** The newest first, at least one. */
  readings: [MeasurementRow, ...MeasurementRow[]];
}

/** The readings by type, the newest first, without those that were marked as wrong. */
export function groupReadings(measurements: readonly MeasurementRow[]): Map<string, VitalSign> {
  const signs = new Map<string, VitalSign>();
  for (const reading of measurements) {
    if (reading.status === 'ENTERED_IN_ERROR') continue;
    const known = signs.get(reading.type);
    if (known) known.readings.push(reading);
    else signs.set(reading.type, { type: reading.type, readings: [reading] });
  }
  return signs;
}

/** The few types that matter most. */
export function vitalSignsOf(measurements: readonly MeasurementRow[]): VitalSign[] {
  const signs = groupReadings(measurements);
  const first = firstTypes.flatMap((type) => signs.get(type) ?? []);
  const others = [...signs.values()].filter(({ type }) => !firstTypes.includes(type));
  return [...first, ...others].slice(0, mostTypes);
}
