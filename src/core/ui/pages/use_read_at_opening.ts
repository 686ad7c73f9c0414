import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { usePage, useWhileOpen } from '../../navigation/page_context';
import { arePagesCovered, onPagesUncovered } from '../../navigation/page_stack';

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

/**
 * For what tells its owner that somebody has looked: each opening of the page is one read. It never comes from an
 * earlier opening, and is never repeated by itself, not even after a failure.
 */
export function useReadAtOpening<Data>(name: string, read: () => Promise<Data>) {
  const page = usePage();
  const holders = useQueryClient();
  const queryKey = [name, 'opening', page.key];
  useWhileOpen(() => () => holders.removeQueries({ queryKey }));
  return useQuery({
    queryKey,
    queryFn: read,
    enabled: useHasBeenSeen(),
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    retry: false,
    retryOnMount: false,
    refetchOnReconnect: false,
  });
}
