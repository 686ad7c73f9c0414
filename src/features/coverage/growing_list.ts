import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { sharedWork } from '../../core/state/shared_work';

/** In milliseconds. Of thousands of rows a new one may stand there some minutes later; a push message brings it at once. */
const pauseAfter = (rows: readonly unknown[] = []): number => Math.max(0, rows.length - 100) * 600;

/** For lists that grow with the years. */
export const growingList = {
  ...sharedWork,
  refetchInterval: ({ state }: { state: { data?: readonly unknown[] | undefined } }) =>
    sharedWork.refetchInterval + pauseAfter(state.data),
};

/** Reads one for who counts its rows again and again. */
export async function readGrowingList<Row, Key extends QueryKey>(
  holders: QueryClient,
  list: FetchQueryOptions<Row[], Error, Row[], Key>,
): Promise<Row[]> {
  const { data, dataUpdatedAt = 0, isInvalidated } = holders.getQueryState<Row[]>(list.queryKey) ?? {};
  const isFresh = !isInvalidated && Date.now() - dataUpdatedAt < pauseAfter(data);
  return data && isFresh ? data : holders.fetchQuery(list);
}
