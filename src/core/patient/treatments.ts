import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../backend/backend';
import { alsoKept, kindAbout } from '../offline/kept_copy';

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
