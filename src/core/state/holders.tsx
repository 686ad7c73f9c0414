import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { type ReactNode, useMemo } from 'react';
import { sessionProvider } from '../account/session';

/** Holders of data that reload by themselves count what they have as fresh for this long. */
const freshFor = 30_000;

const makeHolders = () =>
  new QueryClient({
    defaultOptions: {
      queries: {
        // A phone that believes itself online often isn't; the request itself tells.
        networkMode: 'always',
        refetchOnReconnect: true,
        refetchOnWindowFocus: false,
        staleTime: freshFor,
        retry: 1,
      },
      // Nothing that creates something is ever repeated by itself.
      mutations: { networkMode: 'always', retry: false },
    },
  });

let current = { userId: null as string | null, holders: makeHolders() };

/** What is known about the signed-in person. Somebody else starts with nothing. */
export function currentHolders(): QueryClient {
  const { userId } = sessionProvider.getState();
  if (current.userId !== userId) {
    current.holders.clear();
    current = { userId, holders: makeHolders() };
  }
  return current.holders;
}

export function HoldersProvider({ children }: { children: ReactNode }) {
  const userId = sessionProvider((session) => session.userId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another person needs other holders
  const holders = useMemo(currentHolders, [userId]);
  return <QueryClientProvider client={holders}>{children}</QueryClientProvider>;
}
