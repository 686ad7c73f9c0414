import { compare, isEqual } from './compare';
import { badQuery, RestError } from './rest_error';
import { splitList, unquote } from './split_list';

export type RestRow = Record<string, unknown>;
export type Filter = (row: RestRow) => boolean;

/**
 * The letters between two signs that stand for any text, "%" or the "*" of the REST interface; null is any letter, "_".
 * Behind a backslash each stands for itself.
 */
function piecesOf(pattern: string): (string | null)[][] {
  const pieces: (string | null)[][] = [[]];
  for (const [sign, escaped] of pattern.matchAll(/\\(.)|./gsu)) {
    if (sign === '%' || sign === '*') pieces.push([]);
    else pieces.at(-1)?.push(sign === '_' ? null : (escaped ?? sign));
  }
  return pieces;
}

/** Takes each piece where it first fits, and never goes back: nobody can keep the server busy with a pattern. */
function isLike(text: string, pattern: string): boolean {
  if (pattern.length > 200) throw badQuery(pattern);
  const letters = [...text];
  const [first = [], ...others] = piecesOf(pattern);
  const last = others.pop();
  const fits = (piece: (string | null)[], at: number) =>
    piece.every((letter, index) => (letter ?? letters[at + index]) === letters[at + index]);
  if (first.length > letters.length || !fits(first, 0)) return false;
  if (!last) return first.length === letters.length;
  const end = letters.length - last.length;
  let at = first.length;
  for (const piece of others) {
    while (at + piece.length <= end && !fits(piece, at)) at++;
    at += piece.length;
  }
  return at <= end && fits(last, end);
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
  like: (text) => (value) => isLike(String(value), text),
  ilike: (text) => (value) => isLike(String(value).toLowerCase(), text.toLowerCase()),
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
