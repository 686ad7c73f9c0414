import type { Filter, RestRow } from './filters';
import { badQuery, RestError } from './rest_error';
import { splitList } from './split_list';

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
 * Applies the conditions on related rows, `calls.status=eq.RINGING`. They leave out related rows; the row itself
 * falls away with them only when the relation is an inner one. Answers null for a row that falls away.
 */
export function withRelations(
  row: RestRow,
  selection: Selection,
  filters: Map<string, Filter[]>,
): RestRow | null {
  const result = { ...row };
  for (const { source, name, relation } of selection) {
    if (!relation) continue;
    if (!Object.hasOwn(row, source)) {
      throw new RestError(
        400,
        'PGRST200',
        `Could not find a relationship to '${source}' in the schema cache`,
      );
    }
    const conditions = filters.get(name) ?? filters.get(source) ?? [];
    const related = listOf(row[source]).filter((each) => conditions.every((holds) => holds(each)));
    if (relation.isInner && related.length === 0) return null;
    result[source] = Array.isArray(row[source]) ? related : (related[0] ?? null);
  }
  return result;
}

export function select(row: RestRow, selection: Selection): RestRow {
  const result: RestRow = {};
  for (const { source, name, relation } of selection) {
    if (relation) {
      const value = row[source];
      const pick = (each: RestRow) => select(each, relation.selection);
      result[name] = Array.isArray(value) ? value.map(pick) : value ? pick(value as RestRow) : null;
    } else if (source === '*') {
      Object.assign(result, row);
    } else if (Object.hasOwn(row, source)) {
      result[name] = row[source];
    } else {
      throw new RestError(400, '42703', `column ${source} does not exist`);
    }
  }
  return result;
}
