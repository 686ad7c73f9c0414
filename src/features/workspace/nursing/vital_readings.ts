import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import {
  type MeasurementTypeCode,
  measurementTypes,
  unitOf,
} from '../../../../contract/measurements/measurement_types';
import type {
  MeasurementEvaluation,
  MeasurementItem,
  MeasurementSubmitResult,
} from '../../../../contract/measurements/readings';
import type { JsonMap } from '../../../core/backend/json_map';
import type { TextQuestion } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { typedEarlier } from '../../../core/form/typed_earlier';
import { datedNow, type WrittenMoment } from '../../../core/offline/written_moment';
import { otherUnitOf, pressure, vital } from '../../../core/patient/vital_questions';
import { notANumber, parseDecimalField } from '../../../core/text/numbers';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';
import { measurementRejectionText } from '../../measurements/readings/rejection_text';

interface VitalField {
  type: MeasurementTypeCode;
  /** Where the form says it in words of its own. */
  label?: Wording;
}

/** What can be typed in, in the order of the form. */
const vitalFields = {
  temperature: { type: 'BODY_TEMPERATURE' },
  systolic: { type: 'BLOOD_PRESSURE', label: ['Tension systolique', 'Systolic BP'] },
  diastolic: { type: 'BLOOD_PRESSURE', label: ['diastolique', 'diastolic'] },
  pulse: { type: 'HEART_RATE' },
  breathing: { type: 'RESPIRATORY_RATE', label: ['Fréquence respiratoire', 'Respiratory rate'] },
  saturation: { type: 'SPO2' },
  glucose: { type: 'BLOOD_GLUCOSE', label: ['Glycémie (si indiquée)', 'Blood glucose (if indicated)'] },
  weight: { type: 'BODY_WEIGHT' },
  height: { type: 'HEIGHT' },
  head: { type: 'HEAD_CIRCUMFERENCE' },
  arm: {
    type: 'MID_UPPER_ARM_CIRCUMFERENCE',
    label: ['Périmètre brachial', 'Arm circumference'],
  },
  pain: { type: 'PAIN_SCORE', label: ['Douleur (0-10)', 'Pain (0-10)'] },
  glasgow: { type: 'GLASGOW_SCORE', label: 'Glasgow (3-15)' },
  urine: { type: 'URINE_OUTPUT', label: ['Diurèse des 24 h', '24-h urine output'] },
} as const satisfies Record<string, VitalField>;

/** Where they stand among the notes of a bed. */
export const vitalsPlace = ['vitals'];

export type VitalName = keyof typeof vitalFields;

export const vitalNames = Object.keys(vitalFields) as VitalName[];

export function vitalField(name: VitalName): { type: string; label: Wording; unit: string } {
  const { type, label = measurementTypes[type].name }: VitalField = vitalFields[name];
  return { type, label, unit: unitOf(type) };
}

const pressures = pressure(['systolic', 'diastolic'], ['', '']);

/** What a number in a field can be, and what may have been meant by another one: of glucose, the other unit. */
export function vitalQuestion(name: VitalName, glucoseUnit: string): Pick<TextQuestion, 'check' | 'meant'> {
  if (name === 'systolic' || name === 'diastolic') return pressures[name === 'systolic' ? 0 : 1];
  if (name !== 'glucose') return vital(name, vitalFields[name].type);
  return {
    ...vital(name, 'BLOOD_GLUCOSE', { unit: glucoseUnit }),
    meant(text) {
      const other = otherUnitOf('BLOOD_GLUCOSE', text, glucoseUnit);
      return other == null ? null : { text: `${text} ${other}`, answers: {} };
    },
  };
}

/** A reading with the fields that it was typed in; the second one is the diastolic pressure. */
export interface VitalReading {
  fields: readonly VitalName[];
  item: MeasurementItem & WrittenMoment;
}

const noSystolic: Wording = ['Il manque la tension systolique.', 'The systolic blood pressure is missing.'];

/** The earliest time from which something still waits to be saved. */
export function waitingSince(typed: JsonMap): string | null {
  const times = vitalNames
    .filter((name) => typed[name])
    .flatMap((name) => typedEarlier(typed.typedAt, name)?.at ?? []);
  return times.sort()[0] ?? null;
}

/** The readings that can be sent, and what is wrong with the others. */
export function readVitals(
  typed: JsonMap,
  glucoseUnit: string,
): { readings: VitalReading[]; problems: Problems } {
  const readings: VitalReading[] = [];
  const problems: Record<string, Wording> = {};
  const now = datedNow();
  for (const name of vitalNames) {
    if (name === 'diastolic') continue;
    const fields: VitalName[] = name === 'systolic' ? ['systolic', 'diastolic'] : [name];
    const texts = fields.map((field) => textOf(typed[field]).trim());
    const [value = null, secondary = null] = texts.map(parseDecimalField);
    const unreadable = fields.filter((_, index) => texts[index] && parseDecimalField(texts[index]) == null);
    for (const field of unreadable) problems[field] = notANumber;
    if (unreadable.length > 0) continue;
    if (value == null) {
      if (secondary != null) problems.diastolic = noSystolic;
      continue;
    }
    const impossible = fields.flatMap((field, index) => {
      const problem = texts[index] && vitalQuestion(field, glucoseUnit).check?.(texts[index], typed);
      return problem ? [[field, problem] as const] : [];
    });
    Object.assign(problems, Object.fromEntries(impossible));
    if (impossible.length > 0) continue;
    const { type, unit } = vitalField(name);
    const { at, _unproven } = typedEarlier(typed.typedAt, ...fields) ?? now;
    const item = {
      client_id: crypto.randomUUID(),
      type,
      value,
      value_secondary: secondary,
      unit: name === 'glucose' ? glucoseUnit : unit,
      measured_at: at,
      quality: 'GOOD' as const,
      ...(_unproven !== undefined && { _unproven }),
    };
    readings.push({ fields, item });
  }
  return { readings, problems };
}

export interface JudgedReading extends VitalReading {
  /** What the backend has it now, whether it came with this request or an earlier one. */
  isKept: boolean;
  status: MeasurementSubmitResult['status'];
  reason: string | null;
  evaluation: MeasurementEvaluation | null;
}

/** Puts each verdict to its reading; those without one still wait on this phone. */
export const judgeReadings = (
  readings: readonly VitalReading[],
  verdicts: readonly (MeasurementSubmitResult | null)[],
): JudgedReading[] =>
  readings.flatMap((reading, index) => {
    const verdict = verdicts[index];
    if (!verdict) return [];
    const { status, reason, evaluation } = verdict;
    return { ...reading, isKept: status !== 'REJECTED', status, reason, evaluation };
  });

/** Here the time is the phone's own, and only its owner can set it right. */
const wrongClock: Wording = [
  "Date de mesure impossible. Vérifiez la date et l'heure de ce téléphone.",
  'Impossible reading date. Check the date and time of this phone.',
];

export const whyRefused = (reason: string | null): Wording =>
  reason === 'MEASURED_AT_OUT_OF_RANGE' ? wrongClock : measurementRejectionText(reason);

/** Why refused readings are still in their fields; a wrong diastolic pressure is told at its own. */
export const refusalProblems = (judged: readonly JudgedReading[]): Problems =>
  Object.fromEntries(
    judged.flatMap(({ isKept, fields, reason }) => {
      if (isKept) return [];
      const field = reason === 'SECONDARY_VALUE_INVALID' ? fields.at(-1) : fields[0];
      return [[field, whyRefused(reason)]];
    }),
  );

/** An alert waits for others, but nobody knows when they look at it, or whether there are any. */
export const dangerousValue = [
  "Valeur dangereuse : prévenez l'équipe de soins maintenant.",
  'Dangerous value: tell the care team now.',
] as const;

/** While it waits on this phone nobody else knows of it. */
export const dangerousUnsent: Wording = [
  "Valeur dangereuse, pas encore transmise : prévenez vous-même l'équipe de soins.",
  'Dangerous value, not sent yet: tell the care team yourself.',
];

/** What a reading that was kept says about the patient. */
export const evaluations = vocabulary(
  {
    ALERT_RAISED: [
      "Enregistrée. Hors de la plage prévue : l'équipe de soins est prévenue.",
      'Saved. Outside the planned range: the care team has been informed.',
      'orange',
      IcRoundPriorityHigh,
    ],
    URGENT_VALUE: [...dangerousValue, 'red', IcRoundPriorityHigh],
    ISOLATED_BREACH_REMEASURE: [
      'Enregistrée. À reprendre au repos dans quelques minutes.',
      'Saved. To be measured again at rest in a few minutes.',
      'orange',
      IcOutlineInfo,
    ],
  },
  ['Enregistrée', 'Saved', 'teal', IcRoundCheck],
);

export const isDangerous = ({ evaluation }: JudgedReading): boolean => evaluations.tone(evaluation) === 'red';
