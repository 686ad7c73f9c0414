import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { AppError } from '../errors/app_error';
import { withTimeLimit } from '../platform/time_limit';
import { exactServerNow } from '../state/server_clock';
import { isSameContent, withoutNulls } from './same_content';
import { mustBeNobodyElse, userIdOrNull } from './stored_session';

/** Tries that have failed, any of which may have arrived all the same. */
export interface OpenTries<Row, Sent> {
  /** What was known to exist before the first one. */
  before: readonly Row[];
  /** When that was, by the backend's clock, where rows tell when they were made. */
  since?: number | null;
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

export interface Creation<Listed, Key extends QueryKey, Row, Sent, Created> {
  holders: QueryClient;
  /** Holds what exists. */
  list: FetchQueryOptions<Listed, Error, Listed, Key>;
  rowsOf: (listed: Listed) => readonly Row[];
  /** Whether a row of the list is what was sent. */
  isSame: (row: Row, sent: Sent) => boolean;
  /** When the backend has made a row, by its own clock. Then nothing waits for the list before the first try. */
  madeAt?: (row: Row) => string;
  /** What tells a row from all others, where that is neither its `id` nor its time. Rows without any are counted. */
  idOf?: (row: Row) => unknown;
  /** Answers what a row of the list tells as well, as far as anybody asks for it. */
  create: (sent: Sent) => Promise<Created>;
  memory?: Memory<Row, Sent>;
}

/** For so long a first try waits for a list that is read again, in milliseconds: that read may hang. */
const longestWait = 5_000;
/** How far the clocks of the backend's own machines may be apart, in milliseconds. */
const widestGap = 3_000;

/** What was sent since a list was read, by that list. It would pass for an equal one that hasn't arrived. */
const sentSince = new WeakMap<object, readonly unknown[]>();

/**
 * For what the backend creates without an identifier of ours. When a try has failed, its answer alone may have been
 * lost: the next one first reads what exists, and only what has appeared there since the first try counts as saved.
 * Answers what has been created: what `create` has answered, or the row of a try whose answer was lost.
 */
export function createOnce<Listed extends object, Key extends QueryKey, Row, Sent, Created>(
  creation: Creation<Listed, Key, Row, Sent, Created>,
) {
  const { holders, list, rowsOf, isSame, madeAt, create, memory = memoryOfView<Row, Sent>() } = creation;
  const idOf = creation.idOf ?? ((row: Row) => (row as { id?: unknown }).id ?? madeAt?.(row));
  const lastKnown = () => holders.getQueryData<Listed>(list.queryKey);

  async function arrivedFrom(sent: Sent, { before, since, ...tries }: OpenTries<Row, Sent>) {
    // A read that began before the first try may tell nothing of it: this one has a name of its own.
    const queryKey = [...list.queryKey, 'after a try'] as unknown as Key;
    const listed = await holders.fetchQuery({ ...list, queryKey, staleTime: 0, gcTime: 0 });
    // The page below shows it too, though nothing else may make it read again.
    if (lastKnown()) holders.setQueryData<Listed>(list.queryKey, listed);
    const rows = rowsOf(listed);
    const known = new Set(before.map(idOf));
    const isNew = (row: Row) =>
      !known.has(idOf(row)) && !(madeAt && since && Date.parse(madeAt(row)) < since - widestGap);
    const appeared = (version: Sent) => {
      const isThis = (row: Row) => isSame(withoutNulls(row), withoutNulls(version));
      const earlier = before.filter(isThis).length;
      return rows
        .filter(isThis)
        .find((row, place) => (idOf(row) === undefined ? place >= earlier : isNew(row)));
    };
    // The list may not show everything that was sent. What was changed since then can't have arrived.
    const isUnchanged = tries.sent.some((version) => isSameContent(version, sent));
    const arrived = isUnchanged ? appeared(sent) : undefined;
    // Sent again with her changes, it would exist twice.
    if (arrived === undefined && tries.sent.some((version) => appeared(version) !== undefined))
      throw new AppError('savedWithoutChanges', null);
    return arrived;
  }

  async function knownBefore(sent: Sent): Promise<OpenTries<Row, Sent>> {
    const known = lastKnown();
    const since = madeAt && exactServerNow();
    if (since) return { before: known ? rowsOf(known) : [], since, sent: [] };
    const read = holders.fetchQuery({ ...list, staleTime: Infinity });
    const isEnough = known && !sentSince.get(known)?.some((earlier) => isSameContent(earlier, sent));
    const listed = isEnough ? withTimeLimit(read, longestWait).catch(() => known) : read;
    return { before: rowsOf(await listed), sent: [] };
  }

  return async (sent: Sent): Promise<Created | Row> => {
    const userId = userIdOrNull();
    const open = memory.read();
    let created: Created | Row | undefined = open ? await arrivedFrom(sent, open) : undefined;
    if (created === undefined) {
      const tries = open ?? (await knownBefore(sent));
      // A page that is lost while this is on its way would send it twice.
      await memory.write({ ...tries, sent: [...tries.sent, sent] });
      mustBeNobodyElse(userId);
      created = await create(sent);
    }
    void memory.write(null);
    const known = lastKnown();
    if (known) sentSince.set(known, [...(sentSince.get(known) ?? []), sent]);
    void holders.invalidateQueries({ queryKey: list.queryKey, exact: true, refetchType: 'none' });
    return created;
  };
}
