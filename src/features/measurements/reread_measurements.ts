import type { QueryClient } from '@tanstack/react-query';
import { patientMeasurementAlertsProvider } from './monitoring/measurement_alerts';
import { measurementsProvider } from './readings/measurements';

/** After something was recorded: reads again what shows the readings of a patient, and what follows from them. */
export const rereadMeasurements = (holders: QueryClient, patientId: string) =>
  Promise.all([
    holders.invalidateQueries(measurementsProvider(patientId)),
    holders.invalidateQueries({ queryKey: ['measurement_summary', patientId] }),
    holders.invalidateQueries(patientMeasurementAlertsProvider(patientId)),
  ]);
