import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';

/** Why a record is read, in French in both languages: the patient finds it in her log. */
export const ownPurpose = 'Consultation personnelle';
export const professionalPurpose = 'Suivi oncologique (espace professionnel)';

const keys = { record: 'oncology_record', treatment: 'oncology_treatment' };

/** The other side writes here too, so that both are read whenever they show. */
const changing = { staleTime: 0 };

/** Everything in a patient's record that is about cancer. */
export const oncologyRecordProvider = (patientId: string, purpose: string) =>
  queryOptions({
    ...changing,
    queryKey: [keys.record, patientId, purpose],
    queryFn: () => callAppRpc('onco_record_view', { p_patient: patientId, p_purpose: purpose }),
  });

/** Her treatments, and how they feel. */
export const oncologyTreatmentProvider = (patientId: string, purpose: string) =>
  queryOptions({
    ...changing,
    queryKey: [keys.treatment, patientId, purpose],
    queryFn: () => callAppRpc('onco_treatment_view', { p_patient: patientId, p_purpose: purpose }),
  });

/** After something has been written there. */
export const rereadOncology = (holders: QueryClient, patientId: string): Promise<unknown> =>
  Promise.all(Object.values(keys).map((key) => holders.invalidateQueries({ queryKey: [key, patientId] })));
