import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { AppError } from '../errors/app_error';
import { mustBeNobodyElse, userIdOrNull } from './stored_session';

/** Tries that have failed, any of which may have arrived all the same. */
export interface OpenTries<Row, Sent> {
  /** What existed before the first one. */
  before: readonly Row[];
  sent: readonly Sent[];
}

/** Where open tries are remembered: beside a form that outlives a restart, or only as long as the view stands. */
interface Memory<Row, Sent> {
  read: () => OpenTries<Row, Sent> | null;
  /** Answers once it outlives the page. */
  write: (tries: OpenTries<Row, Sent> | null) => void | Promise<void>;
}

function memoryOfView<Row, Sent>(): Memory<Row, Sent> {
  let open: OpenTries<Row, Sent> | null = null;
  return {
    read: () => open,
    write(tries) {
      open = tries;
    },
  };
}

export interface Creation<Listed, Key extends QueryKey, Row, Sent> {
  holders: QueryClient;
  /** Holds what exists. */
  list: FetchQueryOptions<Listed, Error, Listed, Key>;
  rowsOf: (listed: Listed) => readonly Row[];
  /** Whether a row of the list is what was sent. */
  isSame: (row: Row, sent: Sent) => boolean;
  create: (sent: Sent) => Promise<unknown>;
  memory?: Memory<Row, Sent>;
}

/**
 * For what the backend creates without an identifier of ours. When a try has failed, its answer alone may have been
 * lost: the next one first reads what exists, and only what has appeared there since the first try counts as saved.
 */
export function createOnce<Listed, Key extends QueryKey, Row, Sent>(
  creation: Creation<Listed, Key, Row, Sent>,
) {
  const { holders, list, rowsOf, isSame, create, memory = memoryOfView<Row, Sent>() } = creation;

  async function hasArrived(sent: Sent, tries: OpenTries<Row, Sent>): Promise<boolean> {
    const rows = rowsOf(await holders.fetchQuery({ ...list, staleTime: 0 }));
    const hasAppeared = (version: Sent) =>
      rows.filter((row) => isSame(row, version)).length >
      tries.before.filter((row) => isSame(row, version)).length;
    // The list may not show everything that was sent. What was changed since then can't have arrived.
    const isUnchanged = tries.sent.some((version) => JSON.stringify(version) === JSON.stringify(sent));
    if (isUnchanged && hasAppeared(sent)) return true;
    // Sent again with her changes, it would exist twice.
    if (tries.sent.some(hasAppeared)) throw new AppError('savedWithoutChanges', null);
    return false;
  }

  return async (sent: Sent): Promise<void> => {
    const userId = userIdOrNull();
    const open = memory.read();
    if (!open || !(await hasArrived(sent, open))) {
      // A list that lacks what was saved a moment ago would let that pass for this, should this one not arrive.
      const before = open?.before ?? rowsOf(await holders.fetchQuery({ ...list, staleTime: Infinity }));
      // A page that is lost while this is on its way would send it twice.
      await memory.write({ before, sent: [...(open?.sent ?? []), sent] });
      mustBeNobodyElse(userId);
      await create(sent);
    }
    void memory.write(null);
  };
}
