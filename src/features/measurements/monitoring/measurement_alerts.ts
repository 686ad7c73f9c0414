import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { alsoKept, kindAbout } from '../../../core/offline/kept_copy';

/** What lies outside of what was agreed for a patient, in the order of the backend: the gravest first. */
export const patientMeasurementAlertsProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['patient_measurement_alerts', patientId],
    queryFn: async () => (await callAppRpc('patient_measurement_alerts', { p_patient: patientId })) ?? [],
    // Whoever takes the phone out of her pocket again mustn't read that there are none, as it was this morning.
    refetchOnWindowFocus: 'always',
  });

/** The same for herself and her family, who have the answer at hand without a network too. */
export const keptAlertsProvider = (patientId: string) =>
  alsoKept(kindAbout('warn', patientId), patientMeasurementAlertsProvider(patientId));
