import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { alsoKept, kindAbout } from '../../../core/offline/kept_copy';

/** What professionals want to be measured of a patient, and how much of it is done. */
export const monitoringPlanStatusProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['monitoring_plan_status', patientId],
    queryFn: async () =>
      patientId == null ? [] : ((await callAppRpc('monitoring_plan_status', { p_patient: patientId })) ?? []),
  });

/** The same for her own pages and her family's, also without a network. */
export const keptPlansProvider = (patientId: string | null) =>
  alsoKept(patientId && kindAbout('plan', patientId), monitoringPlanStatusProvider(patientId));

export const patientBmiProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['patient_bmi', patientId],
    queryFn: async () => (patientId == null ? null : callAppRpc('patient_bmi', { p_patient: patientId })),
  });
