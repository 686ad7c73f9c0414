import type { MeasurementAlertRow } from '../../../../contract/measurements/readings';
import type { MeasurementRow } from '../readings/measurements';

type Reading = Pick<MeasurementRow, 'type' | 'value' | 'secondaryValue' | 'source'>;

/** Whether health workers have measured whatever endangers somebody; an alert doesn't say so itself. */
export const areTakenByStaff = (
  alerts: readonly MeasurementAlertRow[],
  readings: readonly Reading[],
): boolean =>
  alerts
    .filter(({ severity }) => severity === 'URGENT')
    .every(({ type, value, value_secondary }) => {
      const behind = readings.find(
        (reading) =>
          reading.type === type &&
          reading.value === value &&
          reading.secondaryValue === (value_secondary ?? null),
      );
      return behind?.source === 'PROFESSIONAL_ENTRY';
    });
