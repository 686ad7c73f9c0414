import { measurementType } from './measurement_types';

interface Reading {
  type: string;
  value: number;
}

/**
 * A day's steps are read again in the evening, as another reading of the same day: only the highest total of each day
 * counts. `dayOf` answers null for a reading that counts for nothing anyway; it stays where it is.
 */
export function withoutLesserTotals<Any extends Reading>(
  readings: readonly Any[],
  dayOf: (reading: Any) => string | null,
): Any[] {
  const highest = new Map<string, Any>();
  const placeOf = (reading: Any): string | null => {
    const day = measurementType(reading.type)?.isDayTotal ? dayOf(reading) : null;
    return day && `${reading.type} ${day}`;
  };
  for (const reading of readings) {
    const place = placeOf(reading);
    if (place && reading.value > (highest.get(place)?.value ?? -1)) highest.set(place, reading);
  }
  return readings.filter((reading) => {
    const place = placeOf(reading);
    return !place || highest.get(place) === reading;
  });
}
