import type { EnsureQueryDataOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { AppError } from '../errors/app_error';

interface Creation<Listed, Key extends QueryKey, Row, Sent> {
  holders: QueryClient;
  /** Holds what exists. */
  list: EnsureQueryDataOptions<Listed, Error, Listed, Key>;
  rowsOf: (listed: Listed) => readonly Row[];
  /** Whether a row of the list is what was sent. */
  isSame: (row: Row, sent: Sent) => boolean;
  create: (sent: Sent) => Promise<unknown>;
}

/**
 * For what the backend creates without an identifier of ours. When a try has failed, its answer alone may have been
 * lost: the next one first reads what exists, and only what has appeared there since the first try counts as saved.
 */
export function createOnce<Listed, Key extends QueryKey, Row, Sent>(
  creation: Creation<Listed, Key, Row, Sent>,
) {
  const { holders, list, rowsOf, isSame, create } = creation;
  let before: readonly Row[] | null = null;
  let tried: Sent[] = [];

  async function hasArrived(sent: Sent, existed: readonly Row[]): Promise<boolean> {
    const rows = rowsOf(await holders.fetchQuery({ ...list, staleTime: 0 }));
    const hasAppeared = (version: Sent) =>
      rows.filter((row) => isSame(row, version)).length >
      existed.filter((row) => isSame(row, version)).length;
    if (hasAppeared(sent)) return true;
    // Sent again with her changes, it would exist twice.
    if (tried.some(hasAppeared)) throw new AppError('savedWithoutChanges', null);
    return false;
  }

  return async (sent: Sent): Promise<void> => {
    before ??= rowsOf(await holders.ensureQueryData(list));
    if (tried.length === 0 || !(await hasArrived(sent, before))) {
      tried.push(sent);
      await create(sent);
    }
    before = null;
    tried = [];
  };
}
