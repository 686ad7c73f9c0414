import { columnOf, type Filter, isRelation, type RestRow } from './filters';
import { badQuery, RestError } from './rest_error';
import { splitList } from './split_list';
import { asStored } from './stored_value';

interface Selected {
  /** The column or relation, and the name under which the answer holds it. */
  source: string;
  name: string;
  relation?: { selection: Selection; isInner: boolean };
}
export type Selection = Selected[];

/** Reads `id,status,calls!inner(status,call_type)`. */
export function parseSelection(text: string): Selection {
  return splitList(text.replace(/\s+/g, '')).map((part) => {
    const [, alias, source = '', hint, columns] =
      /^(?:(\w+):)?(\w+|\*)(?:::\w+)?(!\w+)?(?:\((.*)\))?$/.exec(part) ?? [];
    if (!source) throw badQuery(part);
    const selected = { source, name: alias ?? source };
    if (columns === undefined) return selected;
    return { ...selected, relation: { selection: parseSelection(columns), isInner: hint === '!inner' } };
  });
}

const listOf = (value: unknown): RestRow[] =>
  Array.isArray(value) ? value : value ? [value as RestRow] : [];

/**
 * What was selected of a row. Conditions on related rows, `calls.status=eq.RINGING`, leave out related rows; the row
 * itself falls away with them only when the relation is an inner one. The answer is then null.
 */
export function select(
  row: RestRow,
  selection: Selection,
  filters: ReadonlyMap<string, Filter[]> = new Map(),
): RestRow | null {
  const result: RestRow = {};
  for (const { source, name, relation } of selection) {
    if (relation) {
      const related = relatedTo(row, source);
      const conditions = filters.get(name) ?? filters.get(source) ?? [];
      const found = listOf(related)
        .filter((each) => conditions.every((holds) => holds(each)))
        .map((each) => select(each, relation.selection))
        .filter((each) => each !== null);
      if (relation.isInner && found.length === 0) return null;
      result[name] = Array.isArray(related) ? found : (found[0] ?? null);
    } else if (source === '*') {
      for (const [column, value] of Object.entries(row))
        if (!isRelation(value)) result[column] = asStored(value);
    } else {
      result[name] = asStored(columnOf(row, source));
    }
  }
  return result;
}

function relatedTo(row: RestRow, source: string): unknown {
  const relation = Object.hasOwn(row, source) ? row[source] : undefined;
  if (isRelation(relation)) return relation();
  throw new RestError(400, 'PGRST200', `Could not find a relationship to '${source}' in the schema cache`);
}
