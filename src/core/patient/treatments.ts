import { queryOptions } from '@tanstack/react-query';
import { isSignOfFever } from '../../../contract/measurements/judgement';
import type { OncologyTreatmentRow } from '../../../contract/oncology/record';
import { callAppRpc } from '../backend/backend';
import { alsoKept, kindAbout } from '../offline/kept_copy';
import { serverNow } from '../state/server_clock';

/** Why a patient, or whoever acts for her, reads her own record; in French in both languages, as her log says it. */
export const ownPurpose = 'Consultation personnelle';

/** Her treatments against cancer, and how they feel. */
export const oncologyTreatmentViewProvider = (patientId: string, purpose: string) =>
  queryOptions({
    // The other side writes here too, so that it is read whenever it shows.
    staleTime: 0,
    queryKey: ['oncology_treatment', patientId, purpose],
    queryFn: () => callAppRpc('onco_treatment_view', { p_patient: patientId, p_purpose: purpose }),
  });

/** The same without a network: a fever is an emergency then. */
export const keptTreatmentProvider = (patientId: string, purpose = ownPurpose) =>
  alsoKept(kindAbout('onco', patientId), oncologyTreatmentViewProvider(patientId, purpose));

/** Whether she has told her team of a fever within a day, without having measured it. */
export function hasToldFever({ side_effects, effect_fields }: OncologyTreatmentRow): boolean {
  const signs = (effect_fields ?? []).filter(isSignOfFever).map(({ field }) => field);
  return (side_effects ?? []).some(
    ({ effects, reported_at }) =>
      serverNow().getTime() - Date.parse(reported_at) < 86_400_000 &&
      signs.some((sign) => (effects?.[sign] ?? 0) > 0),
  );
}
