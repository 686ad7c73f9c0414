import { queryOptions } from '@tanstack/react-query';
import type { MeasurementRow as ReceivedRow } from '../../../../contract/measurements/readings';
import { readBackendClient } from '../../../core/backend/backend';
import { fieldsOf, type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import { parseDateText } from '../../../core/text/dates';
import type { PickLocalized } from '../../../core/text/language';
import { formatMeasurementNumber } from './measurement_types';

/** One reading as the backend keeps it. */
export interface MeasurementRow {
  type: string;
  value: number;
  /** The diastolic pressure. */
  secondaryValue: number | null;
  unit: string;
  measuredAt: Date;
  source: string;
  /** "ENTERED_IN_ERROR" for a reading that somebody has marked as wrong. */
  status: string;
  /** "LEFT" or "RIGHT". */
  eye: string | null;
}

export function parseMeasurement(row: JsonMap): MeasurementRow {
  const { requiredText, number } = fieldsOf<ReceivedRow>(row);
  const value = number('value_primary');
  const measuredAt = parseDateText(requiredText('measured_at'));
  if (value === null || !measuredAt) throw new TypeError('The reading has no value or no time');
  return {
    type: requiredText('measurement_type'),
    value,
    secondaryValue: number('value_secondary'),
    unit: requiredText('unit'),
    measuredAt,
    source: requiredText('source'),
    status: requiredText('status'),
    eye: fieldsOf<{ eye: string }>(jsonMapOrEmpty(row.context)).text('eye'),
  };
}

async function readMeasurements(patientId: string): Promise<MeasurementRow[]> {
  const { rest } = await readBackendClient();
  const { data, error } = await rest
    .from('measurements')
    .select('*')
    .eq('patient_id', patientId)
    .order('measured_at', { ascending: false, nullsFirst: false })
    .limit(300);
  if (error) throw error;
  return data.map((row) => parseMeasurement({ ...row }));
}

/** The newest readings of a patient first; nothing without one. */
export const measurementsProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['measurements', patientId],
    queryFn: () => (patientId === null ? [] : readMeasurements(patientId)),
  });

function eyeLabel(pickLocalized: PickLocalized, eye: string): string {
  if (eye === 'RIGHT') return pickLocalized('Œil droit', 'Right eye');
  return eye === 'LEFT' ? pickLocalized('Œil gauche', 'Left eye') : '';
}

/** "120/80 mmHg", "18 mmHg · Right eye" */
export function measurementValueText(pickLocalized: PickLocalized, reading: MeasurementRow): string {
  const { value, secondaryValue, unit, eye } = reading;
  const numbers = [value, ...(secondaryValue === null ? [] : [secondaryValue])].map(formatMeasurementNumber);
  const text = `${numbers.join('/')} ${unit}`;
  return eye === null ? text : `${text} · ${eyeLabel(pickLocalized, eye)}`;
}
