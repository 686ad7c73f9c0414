import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { userIdOrNull } from '../../core/backend/stored_session';
import { readCachedSnapshot, writeCachedSnapshot } from '../../core/offline/kept_copy';

const copyName = 'taken';

/** What a responder has taken: the phone may close the page while she is on her way. */
const takenProvider = queryOptions({
  queryKey: ['taken_emergencies'],
  async queryFn() {
    const copy = await readCachedSnapshot(copyName, userIdOrNull() ?? '').catch(() => null);
    const items = (copy?.data ?? []) as WorklistItem[];
    return items.map((item) => ({ ...item, createdAt: new Date(item.createdAt) }));
  },
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
});

function changeTaken(holders: QueryClient, change: (taken: WorklistItem[]) => WorklistItem[]): void {
  const taken = holders.setQueryData(takenProvider.queryKey, (before) => before && change(before));
  const owner = userIdOrNull();
  if (taken && owner) void writeCachedSnapshot(copyName, owner, taken).catch(() => {});
}

/** For what she knows the end of. */
export const forgetTaken = (holders: QueryClient, itemId: string): void =>
  changeTaken(holders, (taken) => taken.filter((item) => item.itemId !== itemId));

/** Remembers what she has taken, and answers what of it isn't in her list any more. */
export function useGoneEmergencies(list: WorklistItem[] | undefined): WorklistItem[] {
  const holders = useQueryClient();
  const { data: taken } = useQuery(takenProvider);
  useEffect(() => {
    const known = new Set(taken?.map(({ itemId }) => itemId));
    const added = list?.filter((item) => item.kind === 'EMERGENCY_IN_PROGRESS' && !known.has(item.itemId));
    if (taken && added?.length) changeTaken(holders, (before) => [...before, ...added]);
  }, [holders, list, taken]);
  const running = new Set(list?.map(({ itemId }) => itemId));
  return (list && taken?.filter(({ itemId }) => !running.has(itemId))) ?? [];
}
