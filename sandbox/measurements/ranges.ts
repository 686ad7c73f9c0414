import {
  type JudgedPatient,
  type JudgedReading,
  type Judgement,
  judge,
  limitsOf,
  numbersIn,
  offBy,
  situationsAt,
} from '../../contract/measurements/judgement';
import { convertMeasurement } from '../../contract/measurements/measurement_types';
import { birthdayOf } from '../profile/unidentified_record';
import type { Tables } from '../tables';
import type { Measurement } from './tables';

type Range = 'usual' | 'safe';

const asSent = ({ type, value, secondaryValue, unit, measuredAt }: Measurement): JudgedReading => ({
  type,
  value,
  value_secondary: secondaryValue,
  unit,
  measured_at: measuredAt,
});

/** What of a patient's record says which of her values are dangerous at a time. */
export function judgedPatient(tables: Tables, patientId: string, at: string): JudgedPatient {
  const isHers = (row: { patientId: string }) => row.patientId === patientId;
  const pregnancies = tables.pregnancies
    .where(isHers)
    .map(({ id, status }) => ({ status, deliveredAt: tables.deliveries.get(id)?.deliveredAt ?? null }));
  const treatments = tables.treatmentPlans.where(isHers).map((plan) => ({
    ...plan,
    sessions: tables.treatmentSessions.where(({ planId }) => planId === plan.id),
  }));
  return {
    bornOn: birthdayOf(tables.patients.mustGet(patientId)),
    situations: situationsAt(at, pregnancies, treatments),
  };
}

const patientOf = (tables: Tables, { patientId, measuredAt }: Measurement) =>
  judgedPatient(tables, patientId, measuredAt);

/** What a reading says about its patient, beside the others of its kind. */
export const judgementOf = (
  tables: Tables,
  reading: Measurement,
  others: readonly Measurement[] = [],
): Judgement | null => judge(asSent(reading), patientOf(tables, reading), others.map(asSent));

/** How far each number lies outside; negative when it is too low. */
export function excessOf(tables: Tables, reading: Measurement, range: Range): number[] {
  const limits = limitsOf(asSent(reading), patientOf(tables, reading));
  return numbersIn(asSent(reading)).map((value, index) =>
    offBy(value, limits[index]?.[range] ?? [value, value]),
  );
}

export const isWithinRange = (tables: Tables, reading: Measurement, range: Range): boolean =>
  excessOf(tables, reading, range).every((excess) => excess === 0);

/** Whether a reading is further off than an earlier one, or off to the other side. */
export function isWorse(tables: Tables, reading: Measurement, before: Measurement, range: Range): boolean {
  const earlier = excessOf(
    tables,
    {
      ...before,
      value: convertMeasurement(before.type, before.value, before.unit, reading.unit),
      unit: reading.unit,
    },
    range,
  );
  return excessOf(tables, reading, range).some((excess, index) => {
    const known = earlier[index] ?? 0;
    return excess > 0 ? excess > known : excess < known && excess < 0;
  });
}

/** "184/112", as the reading is written. */
export const numbersText = (reading: Measurement): string => numbersIn(asSent(reading)).join('/');

/** The ends of a range in the same form; null where it has none. */
export function endsOf(tables: Tables, reading: Measurement, range: Range) {
  const limits = limitsOf(asSent(reading), patientOf(tables, reading));
  const text = (ends: number[]) => (ends.every(Number.isFinite) ? ends.join('/') : null);
  return {
    low: text(limits.map((each) => each[range][0])),
    high: text(limits.map((each) => each[range][1])),
  };
}
