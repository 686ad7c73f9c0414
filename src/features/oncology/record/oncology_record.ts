import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';

/** Why a professional reads a record, in French in both languages: the patient finds it in her log. */
export const professionalPurpose = 'Suivi oncologique (espace professionnel)';

const record = 'oncology_record';

/** Everything in a patient's record that is about cancer. */
export const oncologyRecordProvider = (patientId: string, purpose: string) =>
  queryOptions({
    // The other side writes here too, so that it is read whenever it shows.
    staleTime: 0,
    queryKey: [record, patientId, purpose],
    queryFn: () => callAppRpc('onco_record_view', { p_patient: patientId, p_purpose: purpose }),
  });

/** After something has been written there. */
export const rereadOncology = (holders: QueryClient, patientId: string): Promise<unknown> =>
  Promise.all(
    [record, 'oncology_treatment'].map((key) => holders.invalidateQueries({ queryKey: [key, patientId] })),
  );
