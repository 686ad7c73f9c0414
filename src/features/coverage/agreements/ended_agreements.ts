import { queryOptions } from '@tanstack/react-query';
import type { AgreementRow } from '../../../../contract/coverage/agreements';
import { currentHolders } from '../../../core/account/holders';
import { signedInUserId } from '../../../core/backend/stored_session';
import { keptByPerson } from '../../../core/offline/kept_by_person';
import { serverNow } from '../../../core/state/server_clock';
import { isStopped } from './agreements';

const kept = keptByPerson('tuvela.seen_agreements.v1', ({ userId }) => String(userId));

/** So long it is news for a phone that doesn't know what she has read elsewhere, in days. */
const isNewsFor = 30;

/** Each time that one stops is another end. */
const endOf = ({ id, status, ends_on, events }: AgreementRow) => ({
  name: `${id} ${status}`,
  at:
    (status === 'ACTIVE'
      ? ends_on
      : events
          ?.map(({ at }) => at)
          .sort()
          .at(-1)) ?? '',
});

/** When each of those ended that she has read of. */
const seenEndsProvider = queryOptions({
  queryKey: ['seen_agreement_ends'],
  queryFn: async () => ((await kept.load(signedInUserId()))?.ends ?? {}) as Record<string, string>,
  staleTime: Number.POSITIVE_INFINITY,
});

const readSeen = () =>
  currentHolders()
    .ensureQueryData(seenEndsProvider)
    .catch(() => ({}) as Record<string, string>);

/** No notification tells that the other side has stopped an agreement: care isn't paid under it any more. */
export async function unseenEnds(agreements: readonly AgreementRow[]): Promise<AgreementRow[]> {
  const seen = await readSeen();
  const since = serverNow().getTime() - isNewsFor * 86_400_000;
  return agreements.filter((agreement) => {
    const { name, at } = endOf(agreement);
    // The new one pays: an agreement is renewed by another between the same two.
    const isRenewed = agreements.some(
      ({ in_force, insurer, provider }) =>
        in_force && insurer === agreement.insurer && provider === agreement.provider,
    );
    return isStopped(agreement) && !isRenewed && seen[name] !== at && Date.parse(at) > since;
  });
}

/** Others that she has read of belong to other organisations of hers. */
export async function rememberSeenEnds(agreements: readonly AgreementRow[]): Promise<void> {
  const ends = agreements.filter(isStopped).map((agreement) => {
    const { name, at } = endOf(agreement);
    return [name, at];
  });
  if (ends.length === 0) return;
  const seen = { ...(await readSeen()), ...Object.fromEntries(ends) };
  currentHolders().setQueryData(seenEndsProvider.queryKey, seen);
  await kept.save({ userId: signedInUserId(), ends: seen }).catch(() => {});
}
