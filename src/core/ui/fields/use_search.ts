import { keepPreviousData, type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

interface SearchRules<Found, Key extends QueryKey> {
  /** Where the answer for a text comes from. Filters belong into the key, so that another one searches again. */
  searchFor: (text: string) => UseQueryOptions<Found, Error, Found, Key>;
  /** How long nothing is typed before it is searched, in milliseconds; without one, only when it is asked for. */
  pause?: number;
  /** Below that nothing is searched. With 0, everything is offered before anything has been typed. */
  fewestLetters?: number;
  isEmpty?: (found: Found) => boolean;
  enabled?: boolean;
  /** What she had typed before the page was lost. */
  start?: string;
}

const isEmptyList = (found: unknown): boolean => Array.isArray(found) && found.length === 0;

/**
 * A search while somebody types. What was found stays until the next answer, but an answer that comes too late is never
 * shown, and neither is "nothing found" for a text that is still being looked for.
 */
export function useSearch<Found, Key extends QueryKey = QueryKey>({
  searchFor,
  pause,
  fewestLetters = 0,
  isEmpty = isEmptyList,
  enabled = true,
  start = '',
}: SearchRules<Found, Key>) {
  const isLive = pause !== undefined;
  const [text, setText] = useState(start);
  const [wanted, setWanted] = useState(isLive ? start.trim() : null);
  const typed = text.trim();
  useEffect(() => {
    if (pause === undefined) return;
    const timer = setTimeout(() => setWanted(typed), pause);
    return () => clearTimeout(timer);
  }, [typed, pause]);

  const isLongEnough = (searched: string | null) => searched != null && searched.length >= fewestLetters;
  const isOpen = enabled && isLongEnough(isLive ? typed : wanted);
  const { data, error, isFetching, isPlaceholderData, refetch } = useQuery({
    ...searchFor(wanted ?? ''),
    enabled: isOpen && isLongEnough(wanted),
    placeholderData: keepPreviousData,
  });
  const isUpToDate = !isPlaceholderData && (!isLive || wanted === typed);
  const isStillUnknown = data !== undefined && !isUpToDate && isEmpty(data);

  const type = (next: string) => {
    setText(next);
    // Whoever empties the field is done with what was found.
    if (!isLive && next === '') setWanted(null);
  };
  const searchNow = () => {
    if (wanted === typed && isOpen) void refetch();
    else setWanted(typed);
  };
  return {
    isOpen,
    isUpToDate,
    /** For `AsyncContent`. */
    results: { data: isStillUnknown ? undefined : data, error, isFetching, refetch },
    isEmpty,
    /** For a `SearchField`. */
    field: {
      value: text,
      onChange: type,
      onSearch: searchNow,
      hasButton: !isLive,
      busy: isOpen && (isFetching || !isUpToDate),
    },
  };
}

export type Search<Found> = ReturnType<typeof useSearch<Found>>;
