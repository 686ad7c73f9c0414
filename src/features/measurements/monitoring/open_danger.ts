import { useQuery } from '@tanstack/react-query';
import { isFeverInTreatment, type JudgedPatient } from '../../../../contract/measurements/judgement';
import { unitOf } from '../../../../contract/measurements/measurement_types';
import type { MeasurementAlertRow } from '../../../../contract/measurements/readings';
import { serverNow } from '../../../core/state/server_clock';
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

const isFever = (alert: MeasurementAlertRow, patients: readonly JudgedPatient[]): boolean => {
  const reading = { ...alert, unit: alert.unit ?? unitOf('BODY_TEMPERATURE'), measured_at: alert.raised_at };
  return patients.some((patient) => isFeverInTreatment(reading, patient));
};

/** In milliseconds. A tablet brings such a fever down, and not what is behind it: lower readings say nothing for a day. */
const feverHolds = 86_400_000;

/** The alerts whose danger hasn't passed, as far as this phone can judge her. */
export const standingAlerts = (
  alerts: readonly MeasurementAlertRow[],
  readings: readonly MeasurementRow[] = [],
  patients: readonly JudgedPatient[] = [],
): MeasurementAlertRow[] =>
  alerts.filter(
    (alert) =>
      patients.length === 0 ||
      (Number(serverNow()) - Date.parse(alert.raised_at) < feverHolds && isFever(alert, patients)) ||
      !hasPassed(alert, readings, (row) => markOf(judgedRow(row), patients)?.tone === 'red'),
  );

function useStanding(patientId: string) {
  const alerts = useQuery(keptAlertsProvider(patientId));
  const readings = useQuery({
    ...keptMeasurementsProvider(patientId),
    enabled: Boolean(alerts.data?.data.length),
  });
  const judged = useQuery(judgedPatientProvider(patientId));
  const { data: patients = [] } = judged;
  const rows = readings.data?.rows ?? [];
  // Without the later readings a danger that has passed would call for help at each look, until they have come.
  const isLoading = [alerts, readings, judged].some((read) => read.isLoading);
  return {
    isLoading,
    rows,
    patients,
    alerts: isLoading ? undefined : alerts.data && standingAlerts(alerts.data.data, rows, patients),
  };
}

/** The same of one patient; undefined until they are known. */
export const useStandingAlerts = (patientId: string): MeasurementAlertRow[] | undefined =>
  useStanding(patientId).alerts;

type OpenDanger = 'URGENT_VALUE' | 'FEVER_IN_TREATMENT' | 'TAKEN_BY_STAFF';

/**
 * Whether somebody is in danger, of what kind, and whether health workers have measured it; undefined while that is being
 * read. Every page that warns of it asks here, so that all of them begin and end together.
 */
export function useOpenDanger(patientId: string): OpenDanger | null | undefined {
  const { isLoading, alerts = [], rows, patients } = useStanding(patientId);
  if (isLoading) return undefined;
  const grave = alerts.filter(({ severity }) => severity === 'URGENT');
  if (grave.length === 0) return null;
  if (areTakenByStaff(grave, rows)) return 'TAKEN_BY_STAFF';
  return grave.some((alert) => isFever(alert, patients)) ? 'FEVER_IN_TREATMENT' : 'URGENT_VALUE';
}
