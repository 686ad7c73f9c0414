import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query';
import { withoutLesserTotals } from '../../../../contract/measurements/day_totals';
import type { MeasurementRow as ReceivedRow } from '../../../../contract/measurements/readings';
import { readBackendClient } from '../../../core/backend/backend';
import { fieldsOf, type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import { alsoKept, kindAbout } from '../../../core/offline/kept_copy';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import type { PickLocalized } from '../../../core/text/language';
import { formatReadingValue, manualMeasurementTypes } from './measurement_types';

/** One reading as the backend keeps it. */
export interface MeasurementRow {
  id: string;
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
  /** The clock of the phone was wrong when it was taken: then it stands under the time of its arrival. */
  isTimeLost: boolean;
}

export function parseMeasurement(row: JsonMap): MeasurementRow {
  const { requiredText, number } = fieldsOf<ReceivedRow>(row);
  const value = number('value_primary');
  const measuredAt = parseDateText(requiredText('measured_at'));
  const context = fieldsOf<{ eye: string; time: string }>(jsonMapOrEmpty(row.context));
  if (value == null || !measuredAt) throw new TypeError('The reading has no value or no time');
  return {
    id: requiredText('id'),
    type: requiredText('measurement_type'),
    value,
    secondaryValue: number('value_secondary'),
    unit: requiredText('unit'),
    measuredAt,
    source: requiredText('source'),
    status: requiredText('status'),
    eye: context.text('eye'),
    isTimeLost: context.text('time') === 'UNKNOWN',
  };
}

/** A day's steps that were read again later stand there once. */
export const withoutRepeatedDays = (readings: readonly MeasurementRow[]): MeasurementRow[] =>
  withoutLesserTotals(readings, ({ status, measuredAt }) =>
    status === 'ENTERED_IN_ERROR' ? null : formatIsoDate(measuredAt),
  );

/** Of thousands of readings each further column costs a second on a slow line. */
const columns =
  'id, measurement_type, value_primary, value_secondary, unit, measured_at, source, status, context';
const newestFirst = { ascending: false, nullsFirst: false };
const atOnce = 300;

async function readNewest(patientId: string, types?: readonly string[]): Promise<MeasurementRow[]> {
  const { rest } = await readBackendClient();
  const rows = rest.from('measurements').select(columns).eq('patient_id', patientId);
  const { data } = await (types ? rows.in('measurement_type', types) : rows)
    .order('measured_at', newestFirst)
    .limit(atOnce)
    .throwOnError();
  return data.map((row) => parseMeasurement({ ...row }));
}

/** A month of steps must not hide the blood pressure: types that are missing among the newest are read after them. */
async function readMeasurements(patientId: string): Promise<MeasurementRow[]> {
  const rows = await readNewest(patientId);
  for (let latest = rows; latest.length === atOnce; rows.push(...latest)) {
    const missing = manualMeasurementTypes.filter((code) => !rows.some(({ type }) => type === code));
    latest = missing.length > 0 ? await readNewest(patientId, missing) : [];
  }
  return withoutRepeatedDays(rows);
}

/** The newest readings of a patient first; nothing without one. */
export const measurementsProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['measurements', patientId],
    queryFn: () => (patientId == null ? [] : readMeasurements(patientId)),
  });

/** The same for her own pages and her family's, which show what was read last when there is no network. */
export const keptMeasurementsProvider = (patientId: string | null) => {
  const { queryKey, queryFn } = alsoKept(
    patientId && kindAbout('read', patientId),
    measurementsProvider(patientId),
  );
  return queryOptions({
    queryKey,
    queryFn,
    // In a copy instants are texts.
    select: ({ data, savedAt }) => ({
      rows: data.map((row) => ({ ...row, measuredAt: new Date(row.measuredAt) })),
      savedAt,
    }),
  });
};

/** A backend gives no more at a time. */
const longestAnswer = 1000;

/**
 * The lengths of the requests that are sent side by side: a month of most people's readings is there at once, and
 * whoever has more than a thousand has thousands.
 */
function lengthsFrom(first: number): number[] {
  if (first === 0) return [150];
  return Array(first > longestAnswer ? 6 : 1).fill(longestAnswer);
}

/** All readings of one type, the newest first; the older ones follow when they are asked for. */
export const measurementsOfTypeProvider = (patientId: string | null, type: string) =>
  infiniteQueryOptions({
    queryKey: ['measurements_of_type', patientId, type],
    initialPageParam: 0,
    async queryFn({ pageParam: first }): Promise<MeasurementRow[]> {
      if (patientId == null) return [];
      const { rest } = await readBackendClient();
      const answers = lengthsFrom(first).map(async (length, index) => {
        const start = first + index * length;
        const { data } = await rest
          .from('measurements')
          .select(columns)
          .eq('patient_id', patientId)
          .eq('measurement_type', type)
          .order('measured_at', newestFirst)
          .range(start, start + length - 1)
          .throwOnError();
        return data.map((row) => parseMeasurement({ ...row }));
      });
      return (await Promise.all(answers)).flat();
    },
    getNextPageParam(page, _pages, first) {
      const asked = lengthsFrom(first).reduce((sum, length) => sum + length, 0);
      return page.length < asked ? undefined : first + page.length;
    },
  });

function eyeLabel(pickLocalized: PickLocalized, eye: string): string {
  if (eye === 'RIGHT') return pickLocalized('Œil droit', 'Right eye');
  return eye === 'LEFT' ? pickLocalized('Œil gauche', 'Left eye') : '';
}

/** "120/80 mmHg", "18 mmHg · Right eye" */
export function measurementValueText(pickLocalized: PickLocalized, reading: MeasurementRow): string {
  const { value, secondaryValue, unit, eye } = reading;
  const text = formatReadingValue(value, secondaryValue, unit);
  return eye == null ? text : `${text} · ${eyeLabel(pickLocalized, eye)}`;
}
