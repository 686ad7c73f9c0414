import { queryOptions } from '@tanstack/react-query';
import type { RepresentedPatient } from '../../../contract/family';
import { currentHolders } from '../../core/account/holders';
import { signedInUserId } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';
import { isInCheck } from './family';

interface SeenLinks {
  /** Whether a link was still being checked when she last looked. */
  isAwaiting: boolean;
  /** The children whose answer she has read. One who had a record already comes back under its id. */
  answered: readonly string[];
}

const kept = keptByPerson('tuvela.seen_links.v1', ({ userId }) => String(userId));

/** Null where this phone doesn't know what she has seen. */
export const seenLinksProvider = queryOptions({
  queryKey: ['seen_links'],
  queryFn: async () => ((await kept.load(signedInUserId()))?.links ?? null) as SeenLinks | null,
  staleTime: Number.POSITIVE_INFINITY,
});

/** No notification tells how a check has ended: the home page does, until she has seen it. */
async function remember(links: SeenLinks): Promise<void> {
  currentHolders().setQueryData(seenLinksProvider.queryKey, links);
  await kept.save({ userId: signedInUserId(), links }).catch(() => {});
}

const answeredIn = (family: readonly RepresentedPatient[]) =>
  family.filter((child) => !isInCheck(child)).map(({ patient_id }) => patient_id);

/** She may leave, or lose the network, before any list tells of what she has just asked for. */
export const rememberRequest = (family: readonly RepresentedPatient[]): Promise<void> =>
  remember({ isAwaiting: true, answered: answeredIn(family) });

/** What was read before her latest request doesn't tell of it. */
export async function rememberSeenLinks(
  family: readonly RepresentedPatient[],
  readAt: number,
): Promise<void> {
  const known = currentHolders().getQueryState(seenLinksProvider.queryKey);
  if (readAt >= (known?.dataUpdatedAt ?? 0))
    await remember({ isAwaiting: family.some(isInCheck), answered: answeredIn(family) });
}

/** Once she has read the last answer, the home page asks for her family no more. Null where only a copy was read. */
export async function rememberAnswer(
  patientId: string,
  family: readonly RepresentedPatient[] | null,
): Promise<void> {
  const known = currentHolders().getQueryData(seenLinksProvider.queryKey);
  const answered = [...(known?.answered ?? []), patientId];
  const isOpen = (child: RepresentedPatient) => isInCheck(child) || !answered.includes(child.patient_id);
  await remember({ isAwaiting: family?.some(isOpen) ?? true, answered });
}
