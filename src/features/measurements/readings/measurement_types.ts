import {
  type MeasurementTypeCode,
  measurementType,
  measurementTypes,
} from '../../../../contract/measurements/measurement_types';
import type { PickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';

export function measurementTypeLabel(pickLocalized: PickLocalized, code: string): string {
  const type = measurementType(code);
  return type ? pickLocalized(...type.name) : code;
}

const neverTyped: MeasurementTypeCode[] = ['GLASGOW_SCORE', 'STEPS', 'SLEEP_DURATION', 'ECG'];

/** What people can type in of themselves, in the order in which it is offered. */
export const manualMeasurementTypes = (Object.keys(measurementTypes) as MeasurementTypeCode[]).filter(
  (code) => !neverTyped.includes(code),
);

const tones = new Map<string, Tone>([
  ['BLOOD_PRESSURE', 'blue'],
  ['HEART_RATE', 'red'],
  ['BLOOD_GLUCOSE', 'orange'],
  ['SPO2', 'teal'],
  ['BODY_TEMPERATURE', 'pink'],
  ['BODY_WEIGHT', 'violet'],
  ['INTRAOCULAR_PRESSURE', 'ocean'],
]);

export const measurementTypeColor = (code: string): Tone => tones.get(code) ?? 'navy';

/** Whole numbers as they are, all others with one decimal: "120", "36.7". A newborn is weighed to ten grams: "3.25". */
export function formatMeasurementNumber(value: number, unit?: string): string {
  if (unit === 'kg' && value < 10) return String(Number(value.toFixed(2)));
  return Number.isInteger(value) ? String(value) : value.toFixed(1);
}

/** "7.5 h" */
export const hoursText = (minutes: number): string => `${(minutes / 60).toFixed(1)}\u00a0h`;

/** "120/80 mmHg"; a number and its unit stay in one line. */
export function formatReadingValue(
  value: number,
  secondary: number | null | undefined,
  unit: string,
): string {
  const numbers = [value, ...(typeof secondary === 'number' ? [secondary] : [])];
  return `${numbers.map((number) => formatMeasurementNumber(number, unit)).join('/')}\u00a0${unit}`;
}

/** "120/80 mmHg", exactly as it was taken. */
export const takenReading = ({ value, value_secondary: lower, unit }: TakenReading): string =>
  `${[value, ...(typeof lower === 'number' ? [lower] : [])].join('/')}\u00a0${unit ?? ''}`;

interface TakenReading {
  value: number;
  value_secondary?: number | null;
  unit: string | null;
}
