import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../core/backend/backend';

/** What came of a patient's consultations, the newest first. */
export const listPatientConsultations = async (patientId: string) =>
  (await callAppRpc('patient_consultations', { p_patient: patientId })) ?? [];

/** The signed-in person's own, whoever she acts for; nobody without a record has any. */
export const myConsultationsProvider = (ownPatientId: string | null) =>
  queryOptions({
    queryKey: ['patient_consultations', ownPatientId],
    queryFn: async () => (ownPatientId === null ? [] : listPatientConsultations(ownPatientId)),
  });
