import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { offBy } from '../../../../contract/measurements/judgement';
import { fetalHeartRate, limitsIn } from '../../../../contract/measurements/limits';
import { canBe } from '../../../../contract/measurements/measurement_types';
import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { parseDecimalField } from '../../../core/text/numbers';

const [systolic, diastolic] = limitsIn.pregnancy.BLOOD_PRESSURE ?? [];

/** Whether what stands in a field endangers mother or child; of "17" the last digit is still to come. */
function isOff(
  typed: unknown,
  safe: readonly [number, number] | undefined,
  type: 'BLOOD_PRESSURE' | 'HEART_RATE',
  isSecond = false,
): boolean {
  const value = parseDecimalField(textOf(typed));
  const unit = type === 'HEART_RATE' ? 'bpm' : 'mmHg';
  return (
    value !== null && safe !== undefined && canBe(type, value, unit, isSecond) && offBy(value, safe) !== 0
  );
}

/** Whether the mother's pressure can't wait, as long as a child or its birth makes it more dangerous. */
export const isPressureGrave = ({ bp_systolic, bp_diastolic }: JsonMap): boolean =>
  isOff(bp_systolic, systolic?.safe, 'BLOOD_PRESSURE') ||
  isOff(bp_diastolic, diastolic?.safe, 'BLOOD_PRESSURE', true);

const red = { kind: 'note', icon: <IcRoundWarningAmber />, tone: 'red' } as const;

/** Where there is no network, nobody else tells whoever has measured it. */
export const pressureNote = {
  ...red,
  text: [
    'Tension dangereuse : prévenez un médecin maintenant.',
    'Dangerous blood pressure: tell a doctor now.',
  ],
  when: isPressureGrave,
} as const satisfies FormItem;

export const fetalHeartNote = {
  ...red,
  text: [
    'Cœur du fœtus en danger : prévenez un médecin maintenant.',
    'The heart of the fetus is in danger: tell a doctor now.',
  ],
  when: ({ fetal_heart_rate }) => isOff(fetal_heart_rate, fetalHeartRate.safe, 'HEART_RATE'),
} as const satisfies FormItem;
