import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import type { NotificationTitleKey } from '../../../contract/connect/notification_title_key';
import type { PageLocation } from '../../core/navigation/paths';
import { isNetworkFailure } from '../../core/offline/kept_copy';
import type { Wording } from '../../core/text/wording';
import { hasRestedSince } from './latest_arrival';

/** One kind of thing that waits for somebody who works here, and the page where it is done. */
export interface WaitingLine {
  label: Wording;
  count: number;
  /** The first of them: a patient's name, or what is to be done. */
  first?: string | null;
  isUrgent?: boolean;
  /** Where an organisation begins: there is nothing to count. */
  isFirstStep?: boolean;
  opens: PageLocation;
}

export interface WaitingWork {
  lines: WaitingLine[];
  /** The notifications that say the same. */
  told: NotificationTitleKey[];
  /** What each source has answered last; null where that isn't known. */
  answers: readonly (WaitingLine[] | null)[];
}

/** One thing that is asked for, with the notifications that say nothing else. */
export interface WorkSource {
  read: () => Promise<WaitingLine[]>;
  told: readonly NotificationTitleKey[];
}

/** For long lists, and for what seldom changes. Nothing on the page holds them, and they would be thrown away sooner. */
export const rarelyRead = { staleTime: 900_000, gcTime: 900_000 };

/** In milliseconds: the work is looked at each minute, and each fifth look reads what can wait. */
export const longestRest = 270_000;

export interface Pauses<Data> {
  /** How long an answer holds in any case. */
  always?: (data: Data) => number;
  /** How long it holds while the page only lies there. */
  atRest?: (data: Data) => number;
}

/**
 * Reads what can wait, for who counts it again and again. Whoever comes to the page, a push message and a change of her
 * own have it read at once. What was refused isn't asked for more often.
 */
export async function readSeldom<Data, Key extends QueryKey>(
  holders: QueryClient,
  query: FetchQueryOptions<Data, Error, Data, Key>,
  { always = () => 0, atRest = () => longestRest }: Pauses<Data> = {},
): Promise<Data> {
  const known = holders.getQueryState<Data>(query.queryKey);
  const { data, dataUpdatedAt = 0, isInvalidated, error, errorUpdatedAt = 0 } = known ?? {};
  const isRefused = error && !isNetworkFailure(error) && hasRestedSince(errorUpdatedAt);
  if (isRefused && Date.now() - errorUpdatedAt < longestRest) throw error;
  if (data !== undefined && !isInvalidated) {
    const pause = Math.max(always(data), hasRestedSince(dataUpdatedAt) ? atRest(data) : 0);
    if (Date.now() - dataUpdatedAt < pause) return data;
  }
  return holders.fetchQuery({ ...query, gcTime: rarelyRead.gcTime });
}
