import type { LabourValue, NewbornValue } from '../../contract/maternity/pregnancies';
import { vitalSigns } from '../../contract/maternity/vital_signs';
import { canBe, isWithin, type Span } from '../../contract/measurements/measurement_types';
import { isDay } from '../engine/days';
import { Refusal } from '../engine/refusal';

/** What a procedure was given as a text. */
export const textOrNull = (text: string): string | null => text.trim() || null;

export function dayOrNull(text: string): string | null {
  const day = textOrNull(text);
  if (day !== null && !isDay(day)) throw new Refusal('MEASURED_AT_OUT_OF_RANGE');
  return day;
}

export function numberOrNull(text: string): number | null {
  const typed = textOrNull(text);
  if (typed === null) return null;
  if (!/^\d+(\.\d+)?$/.test(typed)) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  return Number(typed);
}

type Name = LabourValue | NewbornValue | 'weight_kg' | 'fundal_height_cm';

/** What only pregnancies know. */
const others: Partial<Record<Name, Span>> = {
  dilation_cm: [0, 10],
  contractions_per_10min: [0, 15],
  fundal_height_cm: [5, 60],
};

function isPossible(name: Name, value: number): boolean {
  const sign = (vitalSigns as Partial<Record<Name, [string, string, number?]>>)[name];
  if (!sign) return isWithin(value, others[name] ?? [0, Number.POSITIVE_INFINITY]);
  const [type, unit, perUnit = 1] = sign;
  return canBe(type, value / perUnit, unit);
}

/** Refuses what can't have been measured. The diastolic pressure may be missing, the systolic one not without it. */
export function mustBePossible(values: { [Each in Name]?: number | null }): void {
  const { bp_systolic: systolic, bp_diastolic: diastolic, ...rest } = values;
  if (
    diastolic != null &&
    !(systolic != null && diastolic < systolic && canBe('BLOOD_PRESSURE', diastolic, 'mmHg', true))
  ) {
    throw new Refusal('SECONDARY_VALUE_INVALID');
  }
  const all = Object.entries({ ...rest, bp_systolic: systolic }) as [Name, number | null | undefined][];
  if (!all.every(([name, value]) => value == null || isPossible(name, value))) {
    throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  }
}
