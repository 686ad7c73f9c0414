import { compare, isEqual } from './compare';
import { badQuery, RestError } from './rest_error';
import { splitList, unquote } from './split_list';

export type RestRow = Record<string, unknown>;
export type Filter = (row: RestRow) => boolean;

/** What stands for any text and for any letter; the REST interface also takes "*" for "%". */
const wildcards: Record<string, string> = { '%': '.*', '*': '.*', _: '.' };

/** Behind a backslash a wildcard stands for itself. */
function pattern(text: string, flags: string): RegExp {
  const source = text.replace(
    /\\([%_])|\\\\|[%*_]|[.+?^${}()|[\]\\]/g,
    (sign, literal) => literal ?? wildcards[sign] ?? `\\${sign.at(-1)}`,
  );
  return new RegExp(`^${source}$`, `su${flags}`);
}

const constants: Record<string, unknown> = { null: null, true: true, false: false };

/** The operators of the REST interface, each made from the text that follows it. */
const operators: Record<string, (text: string) => (value: unknown) => boolean> = {
  eq: (text) => (value) => isEqual(value, text),
  neq: (text) => (value) => !isEqual(value, text),
  lt: (text) => (value) => compare(value, text) < 0,
  lte: (text) => (value) => compare(value, text) <= 0,
  gt: (text) => (value) => compare(value, text) > 0,
  gte: (text) => (value) => compare(value, text) >= 0,
  like: (text) => (value) => pattern(text, '').test(String(value)),
  ilike: (text) => (value) => pattern(text, 'i').test(String(value)),
  in(text) {
    const values = splitList(text.slice(1, -1)).map(unquote);
    return (value) => values.some((each) => isEqual(value, each));
  },
  is(text) {
    if (!Object.hasOwn(constants, text)) throw badQuery(`is.${text}`);
    return (value) => (value ?? null) === constants[text];
  },
};

/** Related rows, which a view answers only when they are asked for. */
export const isRelation = (value: unknown): value is () => unknown => typeof value === 'function';

export function columnOf(row: RestRow, column: string): unknown {
  if (Object.hasOwn(row, column) && !isRelation(row[column])) return row[column];
  throw new RestError(400, '42703', `column ${column} does not exist`);
}

/** Reads `eq.CD` or `not.is.null`, as it stands behind the name of a column. */
export function columnFilter(column: string, condition: string): Filter {
  const [, not, name = '', text = ''] = /^(not\.)?([a-z]+)\.(.*)$/s.exec(condition) ?? [];
  const operator = Object.hasOwn(operators, name) ? operators[name] : undefined;
  if (!operator) throw badQuery(condition);
  const holds = operator(text);
  return (row) => {
    const value = columnOf(row, column);
    // As in the database, an empty column meets no condition but "is", not even a negated one.
    if ((value ?? null) === null && name !== 'is') return false;
    return holds(value) !== Boolean(not);
  };
}

/** Reads the brackets behind `and=` and `or=`: `(status.eq.OPEN,or(a.is.null,b.gt.3))`. */
export function groupFilter(kind: string, group: string): Filter {
  const members = splitList(group.slice(1, -1)).map((member): Filter => {
    const [, inner, rest = ''] = /^(and|or)(\(.*\))$/s.exec(member) ?? [];
    if (inner) return groupFilter(inner, rest);
    const [, column = '', condition = ''] = /^([^.]+)\.(.*)$/s.exec(member) ?? [];
    const quoted = /^((?:not\.)?\w+\.)(".*")$/s.exec(condition);
    return columnFilter(column, quoted ? `${quoted[1]}${unquote(quoted[2] ?? '')}` : condition);
  });
  return kind === 'or'
    ? (row) => members.some((filter) => filter(row))
    : (row) => members.every((filter) => filter(row));
}
