import { canBe } from '../../../../contract/measurements/measurement_types';
import type { JsonMap } from '../../../core/backend/json_map';
import { textOf } from '../../../core/form/text_answer';
import { parseDecimalField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';

const impossible: Wording = [
  'Valeur impossible : vérifiez la saisie.',
  'Impossible value: please check your entry.',
];

/** Says of a number that it can't have been measured, before it is sent. */
export const mustBe =
  (type: string, unit: string, perUnit = 1) =>
  (text: string): Wording | null =>
    canBe(type, (parseDecimalField(text) ?? 0) / perUnit, unit) ? null : impossible;

/** The systolic pressure stands in `bp_systolic`, and may be all that could be heard. */
export function mustBeDiastolic(text: string, { bp_systolic }: JsonMap): Wording | null {
  const systolic = parseDecimalField(textOf(bp_systolic));
  const diastolic = parseDecimalField(text) ?? 0;
  if (systolic === null)
    return ['Il manque la tension systolique.', 'The systolic blood pressure is missing.'];
  if (diastolic >= systolic) return ['Plus basse que la systolique', 'Lower than the systolic one'];
  return canBe('BLOOD_PRESSURE', diastolic, 'mmHg', true) ? null : impossible;
}

/** Only the numbers that were filled in. */
export const filledIn = <Name extends string>(
  numbers: Readonly<Record<Name, number | null>>,
): Partial<Record<Name, number>> =>
  Object.fromEntries(Object.entries(numbers).filter(([, value]) => value !== null)) as Partial<
    Record<Name, number>
  >;
