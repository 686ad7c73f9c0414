import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { arePagesCovered, onPagesUncovered } from '../../navigation/back_guards';
import { usePage, useWhileOpen } from '../../navigation/page_context';
import { isInSight, onResume } from '../../platform/app_lifecycle';

/** False behind the lock, until the page has been in sight once. */
export function useHasBeenSeen(): boolean {
  const [isSeen, setSeen] = useState(() => !arePagesCovered());
  useEffect(() => {
    if (isSeen) return;
    if (!arePagesCovered()) setSeen(true);
    return onPagesUncovered(() => setSeen(true));
  }, [isSeen]);
  return isSeen;
}

/** Does something again and again, and when the application comes back, as long as somebody looks at the page. */
export function useWhileSeen(every: number | undefined, run: () => void): void {
  const runIfSeen = useEffectEvent(() => {
    if (isInSight() && !arePagesCovered()) run();
  });
  useEffect(() => {
    if (every === undefined) return;
    const repeating = setInterval(runIfSeen, every);
    const stopListening = onResume(runIfSeen);
    return () => {
      clearInterval(repeating);
      stopListening();
    };
  }, [every]);
}

/**
 * For what tells its owner that somebody has looked: each opening of the page is one read. It never comes from an
 * earlier opening, and is never repeated by itself, not even after a failure. Only what its owner may close meanwhile
 * is read again `every` so many milliseconds, while somebody looks at it.
 */
export function useReadAtOpening<Data>(
  name: string,
  read: () => Promise<Data>,
  { every }: { every?: number } = {},
) {
  const page = usePage();
  const holders = useQueryClient();
  const queryKey = [name, 'opening', page.key];
  useWhileOpen(() => () => holders.removeQueries({ queryKey }));
  const result = useQuery({
    queryKey,
    queryFn: read,
    enabled: useHasBeenSeen(),
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    retry: false,
    retryOnMount: false,
    refetchOnReconnect: false,
  });
  useWhileSeen(every, () => {
    if (result.isFetched) void result.refetch();
  });
  return result;
}
