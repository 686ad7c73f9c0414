import { useQueries, useQuery } from '@tanstack/react-query';
import {
  hasToldFever,
  isFeverInTreatment,
  type JudgedPatient,
  type JudgedReading,
  judge,
} from '../../../../contract/measurements/judgement';
import { isMeasurementType, unitOf } from '../../../../contract/measurements/measurement_types';
import type { MeasurementAlertRow } from '../../../../contract/measurements/readings';
import { keptTreatmentProvider } from '../../../core/patient/treatments';
import { serverNow } from '../../../core/state/server_clock';
import { keptMeasurementsProvider, type MeasurementRow } from '../readings/measurements';
import { judgedPatientProvider, judgedRow, markOf } from '../readings/value_mark';
import { keptAlertsProvider } from './measurement_alerts';
import { areTakenByStaff } from './taken_by_staff';

type Later = Pick<MeasurementRow, 'type' | 'eye' | 'status' | 'source' | 'measuredAt'>;

/** The newest of each type, and of either eye, that somebody has read from an instrument. */
function latestOf<Reading extends Later>(readings: readonly Reading[]): Reading[] {
  const inOrder = readings
    .filter(
      ({ status, source }) => status !== 'ENTERED_IN_ERROR' && source !== 'ESTIMATE' && source !== 'IMPORTED',
    )
    .sort((one, other) => other.measuredAt.getTime() - one.measuredAt.getTime());
  return inOrder.filter(
    ({ type, eye }, place) =>
      inOrder.findIndex((other) => other.type === type && other.eye === eye) === place,
  );
}

/**
 * Whether a danger has passed since: what was measured of the same kind after it is dangerous no more, in either eye. Its
 * alert stays open until a professional has seen it, and would call for help for as long.
 */
export function hasPassed<Reading extends Later>(
  { type, raised_at }: MeasurementAlertRow,
  readings: readonly Reading[],
  isDangerous: (reading: Reading) => boolean,
): boolean {
  const latest = latestOf(readings.filter((reading) => reading.type === type));
  const [newest] = latest;
  return newest !== undefined && newest.measuredAt > new Date(raised_at) && !latest.some(isDangerous);
}

const readingBehind = (alert: MeasurementAlertRow): JudgedReading => ({
  ...alert,
  unit: alert.unit ?? (isMeasurementType(alert.type) ? unitOf(alert.type) : ''),
  measured_at: alert.raised_at,
});

const isFever = (reading: JudgedReading, patients: readonly JudgedPatient[]): boolean =>
  patients.some((patient) => isFeverInTreatment(reading, patient));

const isOfToday = (instant: string | Date): boolean =>
  Number(serverNow()) - new Date(instant).getTime() < 86_400_000;

/** The alerts whose danger hasn't passed, as far as this phone can judge her. */
export const standingAlerts = (
  alerts: readonly MeasurementAlertRow[],
  readings: readonly MeasurementRow[] = [],
  patients: readonly JudgedPatient[] = [],
): MeasurementAlertRow[] =>
  alerts.filter(
    (alert) =>
      patients.length === 0 ||
      // A tablet brings such a fever down, and not what is behind it: for a day lower readings say nothing.
      (isOfToday(alert.raised_at) && isFever(readingBehind(alert), patients)) ||
      !hasPassed(alert, readings, (row) => markOf(judgedRow(row), patients)?.tone === 'red'),
  );

/**
 * The readings that only this phone takes for a danger, since it knows of a pregnancy that nobody has recorded. Without
 * an alert they would say nothing any more once the page is left on which they were typed.
 */
export const ownDangers = (
  readings: readonly MeasurementRow[],
  patients: readonly JudgedPatient[],
): MeasurementRow[] =>
  latestOf(readings).filter(
    (row) =>
      isOfToday(row.measuredAt) &&
      patients.some((patient) => judge(judgedRow(row), patient)?.urgency === 'NOW'),
  );

function useStanding(patientId: string) {
  const judged = useQuery(judgedPatientProvider(patientId));
  const { data: patients = [] } = judged;
  const alerts = useQuery(keptAlertsProvider(patientId));
  const { data: raised, savedAt = null } = alerts.data ?? {};
  const readings = useQuery({
    ...keptMeasurementsProvider(patientId),
    enabled: Boolean(raised?.length) || patients.some(({ situations }) => situations?.length),
  });
  const rows = readings.data?.rows ?? [];
  // Without the later readings a danger that has passed would call for help at each look, until they have come.
  const isLoading = [alerts, readings, judged].some((read) => read.isLoading);
  return {
    isLoading,
    rows,
    patients,
    raised,
    isUpToDate: alerts.isSuccess && savedAt == null && !alerts.isFetching,
    alerts: isLoading ? undefined : raised && standingAlerts(raised, rows, patients),
  };
}

/** The same of one patient; undefined until they are known. */
export const useStandingAlerts = (patientId: string): MeasurementAlertRow[] | undefined =>
  useStanding(patientId).alerts;

/** The same of several people, in their order; undefined for whom they couldn't be read. */
export function useStandingAlertsOf(patientIds: readonly string[]) {
  const alerts = useQueries({ queries: patientIds.map(keptAlertsProvider) });
  const readings = useQueries({
    queries: patientIds.map((id, index) => ({
      ...keptMeasurementsProvider(id),
      enabled: Boolean(alerts[index]?.data?.data.length),
    })),
  });
  const judged = useQueries({ queries: patientIds.map(judgedPatientProvider) });
  return {
    reads: alerts,
    isLoading: [...alerts, ...readings, ...judged].some((read) => read.isLoading),
    standing: alerts.map(
      ({ data }, index) =>
        data && standingAlerts(data.data, readings[index]?.data?.rows, judged[index]?.data),
    ),
  };
}

/** Whether she has told her team of a fever today, without having measured it; undefined while that is being read. */
function useToldFever(patientId: string, patients: readonly JudgedPatient[]): boolean | undefined {
  const isWeakened = patients.some(({ situations }) => situations?.includes('cancerTreatment'));
  const { data, isLoading } = useQuery({ ...keptTreatmentProvider(patientId), enabled: isWeakened });
  if (isLoading) return undefined;
  return isWeakened && data !== undefined && hasToldFever(data.data, serverNow());
}

interface OpenDanger {
  evaluation: 'URGENT_VALUE' | 'FEVER_IN_TREATMENT';
  /** Health workers have measured whatever endangers her. */
  isTakenByStaff: boolean;
  isKnownHereAlone: boolean;
}

/**
 * Whether somebody is in danger; undefined while that is being read. Every page that warns of it asks here, so that all
 * of them begin and end together.
 */
export function useOpenDanger(patientId: string): OpenDanger | null | undefined {
  const { isLoading, alerts = [], raised = [], rows, patients, isUpToDate } = useStanding(patientId);
  const isFeverTold = useToldFever(patientId, patients);
  if (isLoading) return undefined;
  const grave = alerts.filter(({ severity }) => severity === 'URGENT');
  const isRaised = ({ type }: MeasurementRow) => raised.some((alert) => alert.type === type);
  const own = ownDangers(rows, patients);
  if (grave.length + own.length === 0) {
    if (isFeverTold === undefined) return undefined;
    return isFeverTold
      ? { evaluation: 'FEVER_IN_TREATMENT', isTakenByStaff: false, isKnownHereAlone: false }
      : null;
  }
  const hasFever =
    isFeverTold ||
    [...grave.map(readingBehind), ...own.map(judgedRow)].some((each) => isFever(each, patients));
  return {
    evaluation: hasFever ? 'FEVER_IN_TREATMENT' : 'URGENT_VALUE',
    isTakenByStaff:
      !isFeverTold &&
      areTakenByStaff(grave, rows) &&
      own.every(({ source }) => source === 'PROFESSIONAL_ENTRY'),
    isKnownHereAlone: isUpToDate && grave.length === 0 && !own.some(isRaised),
  };
}
