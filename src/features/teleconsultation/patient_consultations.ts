import { queryOptions } from '@tanstack/react-query';
import { useOnboardingState } from '../../core/account/onboarding';
import { callAppRpc } from '../../core/backend/backend';

/** The consultations of one patient, the newest first. */
export const patientConsultationsProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['patient_consultations', patientId],
    queryFn: async () =>
      patientId === null ? [] : ((await callAppRpc('patient_consultations', { p_patient: patientId })) ?? []),
  });

/** The signed-in person's own, whoever she acts for; nobody without a record has any. */
export const useMyConsultations = () => patientConsultationsProvider(useOnboardingState()?.patientId ?? null);
