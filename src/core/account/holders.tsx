import {
  type FetchQueryOptions,
  notifyManager,
  onlineManager,
  QueryClient,
  QueryClientProvider,
  type QueryFilters,
} from '@tanstack/react-query';
import { type ReactNode, useMemo } from 'react';
import { repeatable } from '../backend/backend';
import { isOffline } from '../platform/network';
import { sessionProvider } from './session';

/** A button is busy before the second tap of a double one arrives, also on a phone that handles both late. */
notifyManager.setScheduler(queueMicrotask);

/** Holders of data that reload by themselves count what they have as fresh for this long. */
export const freshFor = 30_000;

/** What is read once for a form, or holds for long, such as a photo, isn't among it. */
export const whatChanges: QueryFilters = {
  predicate({ options }) {
    const { staleTime = 0 } = options as FetchQueryOptions;
    return typeof staleTime === 'number' && staleTime <= freshFor;
  },
};

/** With these the database refuses. */
const refusalCodes: readonly unknown[] = ['P0001', '42501'];

/** It would be the same the next time. The file that knows all failures comes later than this one. */
function isRefused(failure: Error): boolean {
  const { name, code, kind } = failure as Error & { code?: unknown; kind?: unknown };
  return name === 'Refusal' || kind === 'forbidden' || refusalCodes.includes(code);
}

function makeHolders(): QueryClient {
  const holders = new QueryClient({
    defaultOptions: {
      queries: {
        // A phone that believes itself online often isn't; the request itself tells.
        networkMode: 'always',
        refetchOnReconnect: true,
        refetchOnWindowFocus: false,
        staleTime: freshFor,
        persister: (read, context) => repeatable(() => read(context)),
        // Without a network the next try fails as well; once it is back they reload anyway.
        retry: (failures, failure) => failures === 0 && !isRefused(failure) && !isOffline(),
      },
      // Nothing that creates something is ever repeated by itself.
      mutations: { networkMode: 'always', retry: false },
    },
  });
  // They reload when the network is back, also after a start without one and while no page shows them.
  onlineManager.setOnline(!isOffline());
  holders.mount();
  return holders;
}

let current = { userId: null as string | null, holders: makeHolders() };

/** What is known about the signed-in person. Somebody else starts with nothing. */
export function currentHolders(): QueryClient {
  const { userId } = sessionProvider.getState();
  if (current.userId !== userId) {
    current.holders.unmount();
    current.holders.clear();
    current = { userId, holders: makeHolders() };
  }
  return current.holders;
}

// What was known before somebody signed out isn't known after she has signed in again: its copies are gone.
sessionProvider.subscribe(() => void currentHolders());

export function HoldersProvider({ children }: { children: ReactNode }) {
  const userId = sessionProvider((session) => session.userId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another person needs other holders
  const holders = useMemo(currentHolders, [userId]);
  return <QueryClientProvider client={holders}>{children}</QueryClientProvider>;
}
