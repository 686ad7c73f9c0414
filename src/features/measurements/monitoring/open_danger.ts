import { useQuery } from '@tanstack/react-query';
import { keptMeasurementsProvider } from '../readings/measurements';
import { keptAlertsProvider } from './measurement_alerts';
import { areTakenByStaff } from './taken_by_staff';

/**
 * Whether an alert says that somebody is in danger, and whether health workers have measured what endangers her. Every
 * page that warns of it asks here, so that all of them begin and end together.
 */
export function useOpenDanger(patientId: string): 'OWN' | 'TAKEN_BY_STAFF' | null {
  const alerts = useQuery(keptAlertsProvider(patientId)).data?.data ?? [];
  const isGrave = alerts.some(({ severity }) => severity === 'URGENT');
  const { rows = [] } = useQuery({ ...keptMeasurementsProvider(patientId), enabled: isGrave }).data ?? {};
  if (!isGrave) return null;
  return areTakenByStaff(alerts, rows) ? 'TAKEN_BY_STAFF' : 'OWN';
}
