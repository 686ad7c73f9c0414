import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../core/backend/backend';

/** What came of somebody's consultations, the newest first; nobody without a record has any. */
export const patientConsultationsProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['patient_consultations', patientId],
    queryFn: async () =>
      patientId === null ? [] : ((await callAppRpc('patient_consultations', { p_patient: patientId })) ?? []),
  });
