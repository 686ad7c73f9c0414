import { queryOptions } from '@tanstack/react-query';
import type { RepresentedPatientRow } from '../../../contract/family';
import { currentHolders } from '../../core/account/holders';
import { signedInUserId } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';
import { isInCheck } from './family';

const kept = keptByPerson('tuvela.awaited_links.v1', ({ userId }) => String(userId));

/** The children whose link was still being checked when she last looked, by their patient ids. */
export const awaitedLinksProvider = queryOptions({
  queryKey: ['awaited_links'],
  queryFn: async () => ((await kept.load(signedInUserId()))?.patientIds ?? []) as string[],
  staleTime: Number.POSITIVE_INFINITY,
});

async function rememberAwaited(patientIds: string[]): Promise<void> {
  currentHolders().setQueryData(awaitedLinksProvider.queryKey, patientIds);
  await kept.save({ userId: signedInUserId(), patientIds }).catch(() => {});
}

/** No notification tells how a check has ended: the home page does, until she has seen it. */
export const rememberSeenLinks = (family: readonly RepresentedPatientRow[]): Promise<void> =>
  rememberAwaited(family.filter(isInCheck).map(({ patient_id }) => patient_id));

export async function forgetAwaitedLink(patientId: string): Promise<void> {
  const awaited = currentHolders().getQueryData(awaitedLinksProvider.queryKey) ?? [];
  await rememberAwaited(awaited.filter((id) => id !== patientId));
}
