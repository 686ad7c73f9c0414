import type { LabourValue, NewbornValue } from './pregnancies';

/** As what each value is measured, and how many of it make one of that unit. The diastolic pressure belongs to the first. */
export const vitalSigns = {
  bp_systolic: ['BLOOD_PRESSURE', 'mmHg'],
  heart_rate: ['HEART_RATE', 'bpm'],
  temperature: ['BODY_TEMPERATURE', '°C'],
  fetal_heart_rate: ['HEART_RATE', 'bpm'],
  weight_kg: ['BODY_WEIGHT', 'kg'],
  nb_temperature: ['BODY_TEMPERATURE', '°C'],
  nb_heart_rate: ['HEART_RATE', 'bpm'],
  nb_respiratory_rate: ['RESPIRATORY_RATE', '/min'],
  nb_weight_g: ['BODY_WEIGHT', 'kg', 1000],
} satisfies {
  [Name in LabourValue | NewbornValue | 'weight_kg']?: [type: string, unit: string, perUnit?: number];
};
