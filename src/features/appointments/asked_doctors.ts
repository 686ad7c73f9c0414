import { queryOptions } from '@tanstack/react-query';
import type { DirectoryRow } from '../../../contract/care_team';
import { currentHolders } from '../../core/account/holders';
import { signedInUserId } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';

export interface AskedDoctor {
  name: string;
  /** Where she consulted then. */
  place: string | null;
}

const kept = keptByPerson('tuvela.asked_doctors.v1', ({ userId }) => String(userId));

/**
 * With whom somebody has booked from this phone, by their user ids. Appointments hold no names, and a doctor whom she
 * sees for the first time is on no list of hers.
 */
export const askedDoctorsProvider = queryOptions({
  queryKey: ['asked_doctors'],
  queryFn: async () => ((await kept.load(signedInUserId()))?.doctors ?? {}) as Record<string, AskedDoctor>,
  staleTime: Number.POSITIVE_INFINITY,
});

/** A zone alone leads nobody there. */
export const placeOf = ({ organization, zone_label }: DirectoryRow): string | null =>
  organization && [organization.name, zone_label].filter(Boolean).join(', ');

export async function rememberAskedDoctor(doctor: DirectoryRow) {
  const holders = currentHolders();
  const { user_id, name } = doctor;
  const asked: AskedDoctor = { name, place: placeOf(doctor) };
  const doctors = { ...(await holders.fetchQuery(askedDoctorsProvider)), [user_id]: asked };
  holders.setQueryData(askedDoctorsProvider.queryKey, doctors);
  await kept.save({ userId: signedInUserId(), doctors });
}
