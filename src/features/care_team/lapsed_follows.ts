import { queryOptions } from '@tanstack/react-query';
import type { FollowRequestRow } from '../../../contract/care_team';
import { currentHolders } from '../../core/account/holders';
import { signedInUserId } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';
import { myFollowRequestsProvider } from './follow_requests';

const kept = keptByPerson('tuvela.seen_lapses.v1', ({ userId }) => String(userId));

async function readSeen(): Promise<string[]> {
  const ids = (await kept.load(signedInUserId()))?.ids;
  return Array.isArray(ids) ? ids.map(String) : [];
}

const writeSeen = (ids: readonly string[]) => kept.save({ userId: signedInUserId(), ids });

/** The private doctors whose paid month has ended since she last looked at them. */
export const lapsedFollowsProvider = queryOptions({
  queryKey: ['lapsed_follows'],
  async queryFn({ client }) {
    const requests = await client.fetchQuery(myFollowRequestsProvider);
    const lapsed = requests.filter(({ private_status }) => private_status === 'PAYMENT_LAPSED');
    const seen = await readSeen();
    // One that was paid again may lapse again.
    const still = seen.filter((id) => lapsed.some((request) => request.id === id));
    if (still.length < seen.length) await writeSeen(still);
    return lapsed.filter(({ id }) => !still.includes(id));
  },
});

/** She may do without that doctor: the home page then reminds her no more. */
export async function rememberLapses(shown: readonly FollowRequestRow[]): Promise<void> {
  currentHolders().setQueryData(lapsedFollowsProvider.queryKey, []);
  await writeSeen([...(await readSeen()), ...shown.map(({ id }) => id)]).catch(() => {});
}
