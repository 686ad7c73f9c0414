import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { AppError } from '../errors/app_error';
import { isSameContent } from './same_content';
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

export interface Creation<Listed, Key extends QueryKey, Row, Sent, Created> {
  holders: QueryClient;
  /** Holds what exists. */
  list: FetchQueryOptions<Listed, Error, Listed, Key>;
  rowsOf: (listed: Listed) => readonly Row[];
  /** Whether a row of the list is what was sent. */
  isSame: (row: Row, sent: Sent) => boolean;
  /** What tells a row from all others, where that isn't its `id`. Rows without either are counted. */
  idOf?: (row: Row) => unknown;
  /** Answers what a row of the list tells as well, as far as anybody asks for it. */
  create: (sent: Sent) => Promise<Created>;
  memory?: Memory<Row, Sent>;
}

const ownId = (row: unknown): unknown => (row as { id?: unknown }).id;

/**
 * For what the backend creates without an identifier of ours. When a try has failed, its answer alone may have been
 * lost: the next one first reads what exists, and only what has appeared there since the first try counts as saved.
 * Answers what has been created: what `create` has answered, or the row of a try whose answer was lost.
 */
export function createOnce<Listed, Key extends QueryKey, Row, Sent, Created>(
  creation: Creation<Listed, Key, Row, Sent, Created>,
) {
  const {
    holders,
    list,
    rowsOf,
    isSame,
    idOf = ownId,
    create,
    memory = memoryOfView<Row, Sent>(),
  } = creation;

  async function arrivedFrom(sent: Sent, tries: OpenTries<Row, Sent>): Promise<Row | undefined> {
    const rows = rowsOf(await holders.fetchQuery({ ...list, staleTime: 0 }));
    const known = new Set(tries.before.map(idOf));
    const appeared = (version: Sent) => {
      const isThis = (row: Row) => isSame(row, version);
      const earlier = tries.before.filter(isThis).length;
      return rows
        .filter(isThis)
        .find((row, place) => (idOf(row) === undefined ? place >= earlier : !known.has(idOf(row))));
    };
    // The list may not show everything that was sent. What was changed since then can't have arrived.
    const isUnchanged = tries.sent.some((version) => isSameContent(version, sent));
    const arrived = isUnchanged ? appeared(sent) : undefined;
    // Sent again with her changes, it would exist twice.
    if (arrived === undefined && tries.sent.some((version) => appeared(version) !== undefined))
      throw new AppError('savedWithoutChanges', null);
    return arrived;
  }

  return async (sent: Sent): Promise<Created | Row> => {
    const userId = userIdOrNull();
    const open = memory.read();
    let created: Created | Row | undefined = open ? await arrivedFrom(sent, open) : undefined;
    if (created === undefined) {
      const before = open?.before ?? rowsOf(await holders.fetchQuery({ ...list, staleTime: Infinity }));
      // A page that is lost while this is on its way would send it twice.
      await memory.write({ before, sent: [...(open?.sent ?? []), sent] });
      mustBeNobodyElse(userId);
      created = await create(sent);
    }
    void memory.write(null);
    // It lacks this row, which would pass for the next equal one, should that not arrive.
    void holders.invalidateQueries({ queryKey: list.queryKey, exact: true, refetchType: 'none' });
    return created;
  };
}
