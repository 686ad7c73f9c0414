import type { MeasurementTypeCode } from '../../../../contract/measurements/measurement_types';
import type { PickLocalized } from '../../../core/text/language';
import { measurementTypeLabel } from '../readings/measurement_types';

/** The vital signs that a phone's owner follows, in the order in which they are always shown. */
export const reportParameterTypes = [
  'HEART_RATE',
  'RESPIRATORY_RATE',
  'BODY_TEMPERATURE',
  'SPO2',
  'BLOOD_PRESSURE',
  'BLOOD_GLUCOSE',
  'BODY_WEIGHT',
  'STEPS',
  'SLEEP_DURATION',
] as const satisfies MeasurementTypeCode[];

export const reportParameterLabel = (pickLocalized: PickLocalized, type: string): string =>
  type === 'STEPS'
    ? pickLocalized('Activité (pas)', 'Activity (steps)')
    : measurementTypeLabel(pickLocalized, type);
