import { mustStillBe, signedInUserId } from '../../../core/backend/stored_session';
import type { HealthStore } from '../../../core/platform/health_store';
import { dayFrom } from '../../../core/text/dates';
import {
  MeasurementOutbox,
  type MeasurementOutboxEntry,
  submitMeasurements,
} from '../readings/measurement_outbox';
import { healthEntries, stepsEntry } from './health_points';

const dayLength = 86_400_000;
/** So many are written and sent at a time: a watch leaves thousands in a month, and the page goes on meanwhile. */
const atOnce = 500;

export interface ImportResult {
  recorded: number;
  known: number;
  refused: number;
  /** Still on this phone. */
  waiting: number;
}

async function readEntries(store: HealthStore, patientId: string, days: number) {
  const now = new Date();
  const entries: MeasurementOutboxEntry[] = [];
  const points = await store.read(new Date(now.getTime() - days * dayLength), now);
  entries.push(...(await healthEntries(patientId, points)));
  for (let back = 0; back < days; back += 1) {
    const day = dayFrom(now, -back);
    const end = dayFrom(day, 1);
    const steps = (await store.stepsBetween(day, end < now ? end : now)) ?? 0;
    if (steps > 0) entries.push(await stepsEntry(patientId, day, steps, now));
  }
  return entries;
}

/** Copies what other applications have measured over so many days into a patient's readings; null when they may not be read. */
export async function importHealthData(
  store: HealthStore,
  patientId: string,
  days: number,
  onProgress: (share: number) => void,
): Promise<ImportResult | null> {
  const owner = signedInUserId();
  if (!(await store.requestReading())) return null;
  const entries = await readEntries(store, patientId, days);
  const result: ImportResult = { recorded: 0, known: 0, refused: 0, waiting: 0 };
  for (let first = 0; first < entries.length && result.waiting === 0; first += atOnce) {
    const some = entries.slice(first, first + atOnce);
    mustStillBe(owner);
    const { verdicts } = await submitMeasurements(some);
    for (const verdict of verdicts) {
      if (verdict == null) result.waiting += 1;
      else if (verdict.status === 'RECORDED') result.recorded += 1;
      else if (verdict.status === 'DUPLICATE') result.known += 1;
      else result.refused += 1;
    }
    onProgress(Math.min(1, (first + atOnce) / entries.length));
  }
  // Without a network nobody waits for each part.
  const { recorded, known, refused, waiting } = result;
  const others = entries.slice(recorded + known + refused + waiting);
  mustStillBe(owner);
  if (others.length > 0) await MeasurementOutbox.addAll(others);
  result.waiting += others.length;
  return result;
}
