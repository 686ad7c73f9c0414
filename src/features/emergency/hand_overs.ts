import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import { userIdOrNull } from '../../core/backend/stored_session';
import { readCachedSnapshot, writeCachedSnapshot } from '../../core/offline/kept_copy';

interface HandOver {
  eventId: string;
  facility: string;
}

const copyName = 'handed';
const mostKept = 10;

/** To whom a responder has handed people over, the latest first. */
const handOversProvider = queryOptions({
  queryKey: ['hand_overs'],
  async queryFn() {
    const copy = await readCachedSnapshot(copyName, userIdOrNull() ?? '').catch(() => null);
    return (copy?.data ?? []) as HandOver[];
  },
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
});

export async function noteHandOver(holders: QueryClient, handOver: HandOver): Promise<void> {
  const owner = userIdOrNull();
  const known = await holders.ensureQueryData(handOversProvider);
  const handOvers = [handOver, ...known].slice(0, mostKept);
  holders.setQueryData(handOversProvider.queryKey, handOvers);
  if (owner) await writeCachedSnapshot(copyName, owner, handOvers).catch(() => {});
}

/** The facility that hasn't taken in somebody who is with her responder again. */
export const useRefusingFacility = (eventId: string): string | undefined =>
  useQuery(handOversProvider).data?.find((each) => each.eventId === eventId)?.facility;
