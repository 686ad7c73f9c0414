import { measurementType } from '../../contract/measurements/measurement_types';
import type { Tables } from '../tables';
import { rangeBehind, readingOf } from './alerts';
import { excessOf, numbersText } from './ranges';
import type { MeasurementAlert } from './tables';

/** What a team says of them; all others have left their range. */
const words: Readonly<Record<string, readonly [tooHigh: string, tooLow: string]>> = {
  BLOOD_PRESSURE: ['Tension trop haute', 'Tension trop basse'],
  HEART_RATE: ['Pouls trop rapide', 'Pouls trop lent'],
  BODY_TEMPERATURE: ['Fièvre', 'Température trop basse'],
};

/** "Tension trop haute : 168/112 mmHg" */
export function sentenceOf(tables: Tables, alert: Readonly<MeasurementAlert>): string {
  const reading = readingOf(tables, alert);
  const { type, unit } = reading;
  // A pregnancy or a treatment, which has ended since, makes only high values more dangerous.
  const excess = excessOf(tables, reading, rangeBehind[alert.severity]).find((each) => each !== 0) ?? 1;
  const what =
    words[type]?.[excess > 0 ? 0 : 1] ?? `${measurementType(type)?.name[0] ?? type} hors des limites`;
  return `${what} : ${numbersText(reading).replaceAll('.', ',')}\u00a0${unit}`;
}
