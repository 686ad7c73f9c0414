import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { vitalSigns } from '../../../../contract/maternity/vital_signs';
import { type JudgedPatient, limitsOf, offBy } from '../../../../contract/measurements/judgement';
import { anything, fetalHeartRate } from '../../../../contract/measurements/limits';
import { canBe, type Span } from '../../../../contract/measurements/measurement_types';
import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { serverNow } from '../../../core/state/server_clock';
import { parseDecimalField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';
import { isRecentBirth } from './recent_birth';

type Field = keyof typeof vitalSigns | 'bp_diastolic';

/** A child or its birth makes more dangerous what is measured of the mother. */
const motherIn = ({ delivered_at: bornAt }: JsonMap): JudgedPatient => ({
  bornOn: null,
  situations: !bornAt || isRecentBirth(textOf(bornAt)) ? ['pregnancy'] : [],
});

const childIn = ({ delivered_at: bornAt }: JsonMap): JudgedPatient => ({ bornOn: textOf(bornAt) });

/** Whether what stands in a field can't wait; of "17" the last digit is still to come. */
function isGrave(field: Field, typed: unknown, patient: JudgedPatient): boolean {
  const isSecond = field === 'bp_diastolic';
  const [type, unit] = vitalSigns[isSecond ? 'bp_systolic' : field];
  const value = parseDecimalField(textOf(typed));
  if (value == null || !canBe(type, value, unit, isSecond)) return false;
  const reading = { type, unit, value, value_secondary: value, measured_at: serverNow().toISOString() };
  const safe: Span =
    field === 'fetal_heart_rate'
      ? fetalHeartRate.safe
      : (limitsOf(reading, patient)[isSecond ? 1 : 0]?.safe ?? anything);
  return offBy(value, safe) !== 0;
}

/** Where there is no network, nobody else tells whoever has measured it. */
const dangerNote = (text: Wording, fields: readonly Field[], patientIn = motherIn) =>
  ({
    kind: 'note',
    icon: <IcRoundWarningAmber />,
    tone: 'red',
    text,
    when: (values) => fields.some((field) => isGrave(field, values[field], patientIn(values))),
  }) as const satisfies FormItem;

export const pressureNote = dangerNote(
  ['Tension dangereuse : prévenez un médecin maintenant.', 'Dangerous blood pressure: tell a doctor now.'],
  ['bp_systolic', 'bp_diastolic'],
);

export const pulseAndFeverNote = dangerNote(
  [
    'Pouls ou température : valeur dangereuse, prévenez un médecin maintenant.',
    'Pulse or temperature: dangerous value, tell a doctor now.',
  ],
  ['heart_rate', 'temperature'],
);

export const fetalHeartNote = dangerNote(
  [
    'Cœur du fœtus en danger : prévenez un médecin maintenant.',
    'The heart of the fetus is in danger: tell a doctor now.',
  ],
  ['fetal_heart_rate'],
);

export const newbornNote = dangerNote(
  ['Nouveau-né en danger : prévenez un médecin maintenant.', 'Newborn in danger: tell a doctor now.'],
  ['nb_temperature', 'nb_heart_rate', 'nb_respiratory_rate'],
  childIn,
);
