import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { DirectoryRow, FollowKind, FollowRequestRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { vocabulary } from '../../core/text/vocabulary';
import { myCareDoctorsProvider } from './care_doctors';
import { generalDoctorStatusProvider } from './general_doctor';

/** As what a doctor is asked to follow somebody. */
export const followKinds = vocabulary<FollowKind>(
  {
    GENERAL: ['Médecin généraliste (médecin traitant)', 'General practitioner (regular doctor)'],
    PRIVATE: ['Médecin privé', 'Private doctor'],
    SPECIALIST: ['Suivi par un spécialiste', 'Specialist follow-up'],
    CONSULTANT: ['Médecin consultant (avis)', 'Consultant doctor (opinion)'],
  },
  'CONSULTANT',
);

/** The other side answers in the meantime, so each look at a list asks again. */
const readAtEachShowing = { staleTime: 0 };

/** What the signed-in patient has asked doctors, the latest first. */
export const myFollowRequestsProvider = queryOptions({
  queryKey: ['my_follow_requests'],
  queryFn: async () => (await callAppRpc('my_follow_requests')) ?? [],
  ...readAtEachShowing,
});

/** Those of a list who still have to answer. A request tells a name alone: nobody knows which of two namesakes it is. */
export const awaitedOf = (
  doctors: readonly Pick<DirectoryRow, 'name'>[],
  requests: readonly Pick<FollowRequestRow, 'doctor_name' | 'kind' | 'status'>[],
  kind: FollowKind,
) =>
  doctors.filter(
    ({ name }) =>
      doctors.filter((other) => other.name === name).length === 1 &&
      requests.some(
        (request) => request.status === 'PENDING' && request.kind === kind && request.doctor_name === name,
      ),
  );

/** What patients have asked the signed-in doctor. */
export const incomingFollowRequestsProvider = queryOptions({
  queryKey: ['incoming_follow_requests'],
  queryFn: async () => (await callAppRpc('incoming_follow_requests')) ?? [],
  ...readAtEachShowing,
});

/** Reads again who follows the patient, and who has been asked to. */
export async function renewMyDoctors(holders: QueryClient): Promise<void> {
  await Promise.all(
    [myFollowRequestsProvider, generalDoctorStatusProvider, myCareDoctorsProvider].map(({ queryKey }) =>
      holders.invalidateQueries({ queryKey }),
    ),
  );
}
