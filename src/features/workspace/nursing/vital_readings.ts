import type { MeasurementItem, MeasurementVerdict } from '../../../../contract/measurements';
import type { JsonMap } from '../../../core/backend/json_map';
import { mapAt, type Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { parseDecimalField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';
import { measurementRejection } from '../../measurements/readings/rejection_text';

interface VitalField {
  label: Wording;
  unit: string;
  type: string;
}

/** What can be typed in, in the order of the form. */
export const vitalFields = {
  temperature: { label: ['Température', 'Temperature'], unit: '°C', type: 'BODY_TEMPERATURE' },
  systolic: { label: ['Tension systolique', 'Systolic BP'], unit: 'mmHg', type: 'BLOOD_PRESSURE' },
  diastolic: { label: ['diastolique', 'diastolic'], unit: 'mmHg', type: 'BLOOD_PRESSURE' },
  pulse: { label: ['Pouls', 'Pulse'], unit: 'bpm', type: 'HEART_RATE' },
  breathing: {
    label: ['Fréquence respiratoire', 'Respiratory rate'],
    unit: '/min',
    type: 'RESPIRATORY_RATE',
  },
  saturation: { label: ['Saturation en oxygène', 'Oxygen saturation'], unit: '%', type: 'SPO2' },
  glucose: {
    label: ['Glycémie (si indiquée)', 'Blood glucose (if indicated)'],
    unit: 'mmol/L',
    type: 'BLOOD_GLUCOSE',
  },
  weight: { label: ['Poids', 'Weight'], unit: 'kg', type: 'BODY_WEIGHT' },
  height: { label: ['Taille', 'Height'], unit: 'cm', type: 'HEIGHT' },
  head: { label: ['Périmètre crânien', 'Head circumference'], unit: 'cm', type: 'HEAD_CIRCUMFERENCE' },
  arm: {
    label: ['Périmètre brachial', 'Arm circumference'],
    unit: 'cm',
    type: 'MID_UPPER_ARM_CIRCUMFERENCE',
  },
  pain: { label: ['Douleur (0-10)', 'Pain (0-10)'], unit: '/10', type: 'PAIN_SCORE' },
  glasgow: { label: 'Glasgow (3-15)', unit: '/15', type: 'GLASGOW_SCORE' },
  urine: { label: ['Diurèse des 24 h', '24-h urine output'], unit: 'mL/24h', type: 'URINE_OUTPUT' },
} as const satisfies Record<string, VitalField>;

export type VitalName = keyof typeof vitalFields;

/** A reading with the fields that it was typed in; the second one is the diastolic pressure. */
export interface VitalReading {
  fields: readonly VitalName[];
  item: MeasurementItem;
}

const notANumber: Wording = ["Ce n'est pas un nombre.", 'This is not a number.'];
const noSystolic: Wording = ['Il manque la tension systolique.', 'The systolic blood pressure is missing.'];

const isSame = (one: MeasurementItem, other: MeasurementItem) =>
  one.type === other.type &&
  one.value === other.value &&
  one.value_secondary === other.value_secondary &&
  one.unit === other.unit;

/** What was typed longer ago than this, in milliseconds, was measured then and not now. */
const sameRound = 900_000;

/** When the last of these fields was filled in, where that was before this round; otherwise null. */
function typedEarlier(typed: JsonMap, fields: readonly VitalName[]): number | null {
  const typedAt = mapAt(typed, ['typedAt']);
  const latest = Math.max(...fields.map((name) => Number(typedAt[name] ?? 0)));
  return latest > 0 && latest < Date.now() - sameRound ? latest : null;
}

/** The earliest time from which something still waits to be saved. */
export function waitingSince(typed: JsonMap): number | null {
  const names = (Object.keys(vitalFields) as VitalName[]).filter((name) => typed[name]);
  const times = names.flatMap((name) => typedEarlier(typed, [name]) ?? []);
  return times.length > 0 ? Math.min(...times) : null;
}

/**
 * The readings that can be sent, and what is wrong with the others. One that was sent before and hasn't changed since
 * is sent as it was, so that the backend knows it again should only its answer have been lost.
 */
export function readVitals(
  typed: JsonMap,
  glucoseUnit: string,
  sentBefore: readonly MeasurementItem[] = [],
): { readings: VitalReading[]; problems: Problems } {
  const readings: VitalReading[] = [];
  const problems: Record<string, Wording> = {};
  const now = Date.now();
  for (const name of Object.keys(vitalFields) as VitalName[]) {
    if (name === 'diastolic') continue;
    const fields: VitalName[] = name === 'systolic' ? ['systolic', 'diastolic'] : [name];
    const texts = fields.map((field) => textOf(typed[field]).trim());
    const [value = null, secondary = null] = texts.map(parseDecimalField);
    const unreadable = fields.filter((_, index) => texts[index] && parseDecimalField(texts[index]) === null);
    for (const field of unreadable) problems[field] = notANumber;
    if (unreadable.length > 0) continue;
    if (value === null) {
      if (secondary !== null) problems.diastolic = noSystolic;
      continue;
    }
    const { type, unit } = vitalFields[name];
    const item: MeasurementItem = {
      client_id: crypto.randomUUID(),
      type,
      value,
      value_secondary: secondary,
      unit: name === 'glucose' ? glucoseUnit : unit,
      measured_at: new Date(typedEarlier(typed, fields) ?? now).toISOString(),
      quality: 'GOOD',
    };
    readings.push({ fields, item: sentBefore.find((before) => isSame(before, item)) ?? item });
  }
  return { readings, problems };
}

export interface JudgedReading extends VitalReading {
  /** What the backend has it now, whether it came with this request or an earlier one. */
  isKept: boolean;
  reason: string | null;
}

const kept = ['RECORDED', 'ACCEPTED', 'DUPLICATE'];

/** Puts each verdict to its reading; one without a verdict isn't known to have been kept. */
export const judgeReadings = (
  readings: readonly VitalReading[],
  verdicts: readonly MeasurementVerdict[],
): JudgedReading[] =>
  readings.map((reading) => {
    const verdict = verdicts.find(({ client_id }) => client_id === reading.item.client_id);
    return {
      ...reading,
      isKept: verdict !== undefined && kept.includes(verdict.status),
      reason: verdict?.reason ?? null,
    };
  });

/** Here the time is the phone's own, and only its owner can set it right. */
const wrongClock: Wording = [
  "Date de mesure impossible. Vérifiez la date et l'heure de ce téléphone.",
  'Impossible reading date. Check the date and time of this phone.',
];

export const whyRefused = (reason: string | null): Wording =>
  reason === 'MEASURED_AT_OUT_OF_RANGE' ? wrongClock : measurementRejection(reason);

/** Why refused readings are still in their fields; a wrong diastolic pressure is told at its own. */
export const refusalProblems = (judged: readonly JudgedReading[]): Problems =>
  Object.fromEntries(
    judged.flatMap(({ isKept, fields, reason }) => {
      if (isKept) return [];
      const field = reason === 'SECONDARY_VALUE_INVALID' ? fields.at(-1) : fields[0];
      return [[field, whyRefused(reason)]];
    }),
  );

/** "120/80 mmHg" */
export const readingText = ({ item: { value, value_secondary: secondary, unit } }: VitalReading): string =>
  `${[value, ...(typeof secondary === 'number' ? [secondary] : [])].join('/')} ${unit}`;
