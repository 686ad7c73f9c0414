import type { measurementTypes } from '../../../../contract/measurements/measurement_types';
import type { HealthPoint } from '../../../core/platform/health_store';
import { formatIsoDate } from '../../../core/text/dates';
import { buildMeasurementEntry, type MeasurementOutboxEntry } from '../readings/measurement_outbox';
import { readingKey } from '../readings/reading_key';

const method = 'HEALTH_CONNECT';
export const healthPointKey = ({ id, type, start, sourceId }: HealthPoint): Promise<string> =>
  readingKey(id ? `hc:${id}` : `hc:${type}:${start.toISOString()}:${sourceId}`);

const rounded = (value: number, decimals = 0): number => Number(value.toFixed(decimals));

/** What a value of the store is here. Shares and metres come from some sources, percents and centimetres from others. */
const readings: Partial<
  Record<
    HealthPoint['type'],
    [type: keyof typeof measurementTypes, unit: string, read: (value: number) => number]
  >
> = {
  HEART_RATE: ['HEART_RATE', 'bpm', rounded],
  BLOOD_PRESSURE_SYSTOLIC: ['BLOOD_PRESSURE', 'mmHg', rounded],
  BLOOD_OXYGEN: ['SPO2', '%', (value) => rounded(value <= 1 ? value * 100 : value)],
  BLOOD_GLUCOSE: ['BLOOD_GLUCOSE', 'mg/dL', (value) => rounded(value, 1)],
  BODY_TEMPERATURE: ['BODY_TEMPERATURE', '°C', (value) => rounded(value, 1)],
  WEIGHT: ['BODY_WEIGHT', 'kg', (value) => rounded(value, 1)],
  HEIGHT: ['HEIGHT', 'cm', (value) => rounded(value < 3 ? value * 100 : value)],
  RESPIRATORY_RATE: ['RESPIRATORY_RATE', '/min', rounded],
};

/** Null for what is no reading; the lower pressures stand by their time. */
async function healthPointToEntry(
  patientId: string,
  point: HealthPoint,
  lower: ReadonlyMap<number, number | null>,
): Promise<MeasurementOutboxEntry | null> {
  const { value, start, sourceName, sourceId } = point;
  const [type, unit, read] = readings[point.type] ?? [];
  if (!type || !unit || !read || value == null) return null;
  const second = type === 'BLOOD_PRESSURE' ? lower.get(start.getTime()) : undefined;
  if (type === 'BLOOD_PRESSURE' && typeof second !== 'number') return null;
  const entry = buildMeasurementEntry(patientId, {
    type,
    value: read(value),
    value_secondary: typeof second === 'number' ? read(second) : null,
    unit,
    measuredAt: start,
    context: { method, import_origin: `Health Connect · ${sourceName || sourceId}` },
  });
  return { ...entry, client_id: await healthPointKey(point) };
}

/** Between two of these the page gets its turn: a watch leaves thousands of values in a month. */
const atOnce = 100;

/** The readings in what the store holds; a systolic pressure without its diastolic one is none. */
export async function healthEntries(
  patientId: string,
  points: readonly HealthPoint[],
): Promise<MeasurementOutboxEntry[]> {
  const lower = new Map(
    points
      .filter(({ type }) => type === 'BLOOD_PRESSURE_DIASTOLIC')
      .map(({ start, value }) => [start.getTime(), value]),
  );
  const entries: (MeasurementOutboxEntry | null)[] = [];
  for (let first = 0; first < points.length; first += atOnce) {
    const some = points.slice(first, first + atOnce);
    entries.push(...(await Promise.all(some.map((point) => healthPointToEntry(patientId, point, lower)))));
    await new Promise((resolve) => setTimeout(resolve));
  }
  return entries.filter((entry) => entry != null);
}

/** One day's steps, at its noon; a day that isn't over has none that are still to come. */
export async function stepsEntry(
  patientId: string,
  day: Date,
  steps: number,
  now: Date,
): Promise<MeasurementOutboxEntry> {
  const noon = new Date(day).setHours(12);
  const entry = buildMeasurementEntry(patientId, {
    type: 'STEPS',
    value: steps,
    unit: 'pas/j',
    measuredAt: new Date(Math.min(noon, now.getTime())),
    context: { method, import_origin: 'Health Connect · total du jour' },
  });
  return { ...entry, client_id: await readingKey(`hc:steps:${formatIsoDate(day)}T00:00:00.000:${steps}`) };
}
