import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';

/** For the holder of a list that is read page by page: whoever comes back to it doesn't pay for all pages again. */
export const isShort = ({ state }: { state: { data?: { pages: readonly unknown[] } } }) =>
  !state.data || state.data.pages.length === 1;

/** Reading the list again then costs one request, however far somebody has scrolled. */
export function keepNewestPage(holders: QueryClient, queryKey: QueryKey): void {
  holders.setQueryData<InfiniteData<unknown>>(
    queryKey,
    (list) => list && { pages: list.pages.slice(0, 1), pageParams: list.pageParams.slice(0, 1) },
    { updatedAt: holders.getQueryState(queryKey)?.dataUpdatedAt },
  );
}
