import {
  type MeasurementTypeCode,
  measurementTypes,
  unitOf,
} from '../../../contract/measurements/measurement_types';
import { readPreference, writePreference } from '../state/preferences';

const glucoseUnitKey = 'tuvela.glucose_unit';

export const unitsOf = (type: MeasurementTypeCode): string[] => Object.keys(measurementTypes[type].units);

/** The unit in which this phone's owner reads a type: a meter never changes its own. */
export const preferredUnit = (type: MeasurementTypeCode): string => {
  const chosen = type === 'BLOOD_GLUCOSE' ? readPreference(glucoseUnitKey) : null;
  return chosen && unitsOf(type).includes(chosen) ? chosen : unitOf(type);
};

export const preferGlucoseUnit = (unit: string): void => writePreference(glucoseUnitKey, unit);
