import { useQuery } from '@tanstack/react-query';
import type { JudgedPatient } from '../../../../contract/measurements/judgement';
import type { MeasurementAlertRow } from '../../../../contract/measurements/readings';
import { keptMeasurementsProvider, type MeasurementRow } from '../readings/measurements';
import { judgedPatientProvider, judgedRow, markOf } from '../readings/value_mark';
import { keptAlertsProvider } from './measurement_alerts';
import { areTakenByStaff } from './taken_by_staff';

type Later = Pick<MeasurementRow, 'type' | 'eye' | 'status' | 'source' | 'measuredAt'>;

/**
 * Whether a danger has passed since: what was measured of the same kind after it is dangerous no more, in either eye. Its
 * alert stays open until a professional has seen it, and would call for help for as long.
 */
export function hasPassed<Reading extends Later>(
  { type, raised_at }: MeasurementAlertRow,
  readings: readonly Reading[],
  isDangerous: (reading: Reading) => boolean,
): boolean {
  const alike = readings
    .filter(
      (reading) =>
        reading.type === type &&
        reading.status !== 'ENTERED_IN_ERROR' &&
        // Nobody has read these from an instrument.
        reading.source !== 'ESTIMATE' &&
        reading.source !== 'IMPORTED',
    )
    .sort((one, other) => other.measuredAt.getTime() - one.measuredAt.getTime());
  const latest = alike.filter(({ eye }, place) => alike.findIndex((other) => other.eye === eye) === place);
  const [newest] = latest;
  return newest !== undefined && newest.measuredAt > new Date(raised_at) && !latest.some(isDangerous);
}

/** The alerts whose danger hasn't passed, as far as this phone can judge her. */
export const standingAlerts = (
  alerts: readonly MeasurementAlertRow[],
  readings: readonly MeasurementRow[] = [],
  patients: readonly JudgedPatient[] = [],
): MeasurementAlertRow[] =>
  alerts.filter(
    (alert) =>
      patients.length === 0 ||
      !hasPassed(alert, readings, (row) => markOf(judgedRow(row), patients)?.tone === 'red'),
  );

/** The same of one patient; undefined until they are known. */
export function useStandingAlerts(patientId: string): MeasurementAlertRow[] | undefined {
  const alerts = useQuery(keptAlertsProvider(patientId)).data?.data;
  const read = useQuery({ ...keptMeasurementsProvider(patientId), enabled: Boolean(alerts?.length) }).data;
  const patients = useQuery(judgedPatientProvider(patientId)).data;
  return alerts && standingAlerts(alerts, read?.rows, patients);
}

/**
 * Whether somebody is in danger, and whether health workers have measured what endangers her. Every page that warns of it
 * asks here, so that all of them begin and end together.
 */
export function useOpenDanger(patientId: string): 'OWN' | 'TAKEN_BY_STAFF' | null {
  const grave = useStandingAlerts(patientId)?.filter(({ severity }) => severity === 'URGENT') ?? [];
  const { rows = [] } =
    useQuery({ ...keptMeasurementsProvider(patientId), enabled: grave.length > 0 }).data ?? {};
  if (grave.length === 0) return null;
  return areTakenByStaff(grave, rows) ? 'TAKEN_BY_STAFF' : 'OWN';
}
