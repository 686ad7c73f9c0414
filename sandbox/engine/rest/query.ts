import { compare } from './compare';
import { columnFilter, columnOf, type Filter, groupFilter, type RestRow } from './filters';
import { RestError } from './rest_error';
import { parseSelection, select } from './selection';

const mostRows = 1000;
const reserved = ['select', 'order', 'limit', 'offset', 'columns'];

/** Filters, orders, cuts and picks rows as the query of the address asks. */
export function answerQuery(rows: RestRow[], query: URLSearchParams): RestRow[] {
  const selection = parseSelection(query.get('select') ?? '*');
  const filters: Filter[] = [];
  const relationFilters = new Map<string, Filter[]>();
  for (const [key, condition] of query) {
    if (reserved.includes(key)) continue;
    const [, relation, column = key] = /^(\w+)\.(\w+)$/.exec(key) ?? [];
    const isGroup = column === 'and' || column === 'or';
    const filter = isGroup ? groupFilter(column, condition) : columnFilter(column, condition);
    if (relation) relationFilters.set(relation, [...(relationFilters.get(relation) ?? []), filter]);
    else filters.push(filter);
  }

  for (const name of relationFilters.keys()) {
    if (selection.some((each) => each.relation && [each.name, each.source].includes(name))) continue;
    throw new RestError(400, 'PGRST108', `'${name}' is not an embedded resource in this request`);
  }

  const found = rows
    .filter((row) => filters.every((holds) => holds(row)))
    .flatMap((row) => {
      const answer = select(row, selection, relationFilters);
      return answer ? [{ row, answer }] : [];
    });
  const inOrder = ordering(query.get('order') ?? '');
  // A single row is compared with itself, so that an unknown column is noticed.
  for (const { row } of found.slice(0, 1)) inOrder(row, row);
  found.sort((one, other) => inOrder(one.row, other.row));
  const offset = Number(query.get('offset') ?? 0);
  const limit = Math.min(Number(query.get('limit') ?? mostRows), mostRows);
  return found.slice(offset, offset + limit).map(({ answer }) => answer);
}

/** Reads `created_at.desc.nullslast,name`. Without a word on empty values they count as the greatest. */
function ordering(order: string): (row: RestRow, other: RestRow) => number {
  const columns = order
    .split(',')
    .filter(Boolean)
    .map((part) => {
      const [column = '', ...words] = part.split('.');
      const isDescending = words.includes('desc');
      const areNullsFirst = words.includes('nullsfirst') || (isDescending && !words.includes('nullslast'));
      return { column, isDescending, areNullsFirst };
    });
  return (row, other) => {
    for (const { column, isDescending, areNullsFirst } of columns) {
      const [left, right] = [columnOf(row, column) ?? null, columnOf(other, column) ?? null];
      if (left === right) continue;
      if (left === null || right === null) return (left === null) === areNullsFirst ? -1 : 1;
      const difference = compare(left, right);
      if (difference !== 0) return isDescending ? -difference : difference;
    }
    return 0;
  };
}
