import type { QueryClient } from '@tanstack/react-query';
import type { AppProcedures } from '../../../contract/backend';

/** What shows the readings of a patient, or follows from them; each is held under this name and the patient. */
const holdersOfReadings: readonly unknown[] = [
  'measurements',
  'measurements_of_type',
  'measurement_summary',
  'patient_measurement_alerts',
  'monitoring_notification_log',
  'monitoring_plan_status',
  'patient_bmi',
  'growth_chart',
  'earlier_sessions',
  'smart_health_overview',
  'measurement_observations',
] satisfies ('measurements' | 'measurements_of_type' | 'earlier_sessions' | keyof AppProcedures)[];

/** After something was recorded: every page that it concerns reads again. */
export const rereadMeasurements = (holders: QueryClient, patientId: string): Promise<void> =>
  holders.invalidateQueries({
    predicate: ({ queryKey: [name, about] }) => about === patientId && holdersOfReadings.includes(name),
  });
