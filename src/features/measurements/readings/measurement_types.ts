import type { PickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';

const labels = new Map<string, [french: string, english: string]>([
  ['BLOOD_PRESSURE', ['Tension artérielle', 'Blood pressure']],
  ['HEART_RATE', ['Pouls', 'Pulse']],
  ['BODY_TEMPERATURE', ['Température', 'Temperature']],
  ['SPO2', ['Saturation en oxygène', 'Oxygen saturation']],
  ['BLOOD_GLUCOSE', ['Glycémie', 'Blood glucose']],
  ['BODY_WEIGHT', ['Poids', 'Weight']],
  ['RESPIRATORY_RATE', ['Fréquence respiratoire', 'Breathing rate']],
  ['ECG', ['ECG', 'ECG']],
  ['INTRAOCULAR_PRESSURE', ['Tension oculaire', 'Eye pressure']],
  ['HEIGHT', ['Taille', 'Height']],
  ['WAIST_CIRCUMFERENCE', ['Périmètre abdominal', 'Waist circumference']],
  ['HEAD_CIRCUMFERENCE', ['Périmètre crânien', 'Head circumference']],
  ['MID_UPPER_ARM_CIRCUMFERENCE', ['Périmètre brachial', 'Mid-upper arm circumference']],
  ['PEAK_EXPIRATORY_FLOW', ['Débit expiratoire de pointe', 'Peak expiratory flow']],
  ['PAIN_SCORE', ['Douleur (0 à 10)', 'Pain (0 to 10)']],
  ['GLASGOW_SCORE', ['Score de Glasgow', 'Glasgow score']],
  ['URINE_OUTPUT', ['Diurèse (24 h)', 'Urine output (24 h)']],
  ['STEPS', ['Pas', 'Steps']],
  ['SLEEP_DURATION', ['Sommeil', 'Sleep']],
]);

export function measurementTypeLabel(pickLocalized: PickLocalized, code: string): string {
  const label = labels.get(code);
  return label ? pickLocalized(...label) : code;
}

/** The unit of every type that can be typed in by hand, in the order in which they are offered. */
export const manualMeasurementUnits = {
  BLOOD_PRESSURE: 'mmHg',
  HEART_RATE: 'bpm',
  BODY_TEMPERATURE: '°C',
  SPO2: '%',
  BLOOD_GLUCOSE: 'mmol/L',
  BODY_WEIGHT: 'kg',
  HEIGHT: 'cm',
  RESPIRATORY_RATE: '/min',
  WAIST_CIRCUMFERENCE: 'cm',
  HEAD_CIRCUMFERENCE: 'cm',
  MID_UPPER_ARM_CIRCUMFERENCE: 'cm',
  PEAK_EXPIRATORY_FLOW: 'L/min',
  PAIN_SCORE: '/10',
  URINE_OUTPUT: 'mL/24h',
  INTRAOCULAR_PRESSURE: 'mmHg',
} as const;

export const manualMeasurementTypes = Object.keys(
  manualMeasurementUnits,
) as (keyof typeof manualMeasurementUnits)[];

const tones = new Map<string, Tone>([
  ['BLOOD_PRESSURE', 'blue'],
  ['HEART_RATE', 'red'],
  ['BLOOD_GLUCOSE', 'orange'],
  ['SPO2', 'teal'],
  ['BODY_TEMPERATURE', 'pink'],
  ['BODY_WEIGHT', 'violet'],
  ['INTRAOCULAR_PRESSURE', 'ocean'],
]);

export const measurementTypeTone = (code: string): Tone => tones.get(code) ?? 'navy';

/** Whole numbers as they are, all others with one decimal: "120", "36.7". */
export const formatMeasurementNumber = (value: number): string =>
  Number.isInteger(value) ? String(value) : value.toFixed(1);
