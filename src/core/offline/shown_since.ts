import type { UseQueryResult } from '@tanstack/react-query';
import { isNetworkFailure } from './kept_copy';

/**
 * When that was read which stands on a page since it was opened, once nothing answers any more: it is a copy then too.
 * Null for what is up to date.
 */
export const shownSince = ({
  data,
  error,
  dataUpdatedAt,
}: Pick<UseQueryResult, 'data' | 'error' | 'dataUpdatedAt'>): Date | null =>
  data !== undefined && error && isNetworkFailure(error) ? new Date(dataUpdatedAt) : null;
