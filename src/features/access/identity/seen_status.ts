import { queryOptions } from '@tanstack/react-query';
import { currentHolders } from '../../../core/account/holders';
import type { IdentityStatus } from '../../../core/account/onboarding';
import { signedInUserId } from '../../../core/backend/stored_session';
import { keptByPerson } from '../../../core/offline/kept_by_person';

const seen = keptByPerson('tuvela.seen_identity.v1', ({ userId }) => String(userId));

/** Where the check of her identity stood when she last looked; null where this phone doesn't know. */
export const seenStatusProvider = queryOptions({
  queryKey: ['seen_identity_status'],
  queryFn: async () => (await seen.load(signedInUserId()))?.status ?? null,
  staleTime: Number.POSITIVE_INFINITY,
});

/** No notification tells how a check has ended: the home page does, until she has seen it. */
export async function rememberSeenStatus(status: IdentityStatus): Promise<void> {
  currentHolders().setQueryData(seenStatusProvider.queryKey, status);
  await seen.save({ userId: signedInUserId(), status }).catch(() => {});
}
