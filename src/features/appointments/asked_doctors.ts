import { queryOptions } from '@tanstack/react-query';
import type { DirectoryRow } from '../../../contract/care_team';
import { currentHolders } from '../../core/account/holders';
import { signedInUserId } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';

interface AskedDoctor {
  name: string;
  /** Where she consults. */
  place: string;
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

export async function rememberAskedDoctor({ user_id, name, organization, zone_label }: DirectoryRow) {
  const holders = currentHolders();
  const place = [organization?.name, zone_label].filter(Boolean).join(', ');
  const doctors = { ...(await holders.fetchQuery(askedDoctorsProvider)), [user_id]: { name, place } };
  holders.setQueryData(askedDoctorsProvider.queryKey, doctors);
  await kept.save({ userId: signedInUserId(), doctors });
}
