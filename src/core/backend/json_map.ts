export type JsonMap = Record<string, unknown>;

export const isMap = (value: unknown): value is JsonMap =>
  typeof value === 'object' && value != null && !Array.isArray(value);

function copyMap(value: unknown): JsonMap {
  if (!isMap(value)) throw new TypeError('The answer is not an object');
  return { ...value };
}

/** An answer without which there is nothing to show. */
export function requireJsonMap<Answer>(answer: Answer): NonNullable<Answer> {
  if (!isMap(answer)) throw new TypeError('The answer is not an object');
  return answer;
}

/** The rows of an answer that must not be missing: nothing found is an empty list. */
export function requireJsonMapList(value: unknown): JsonMap[] {
  if (!Array.isArray(value)) throw new TypeError('The answer is not a list');
  return value.map(copyMap);
}

/** The rows of an answer; a missing answer has none. */
export const toJsonMapList = (value: unknown): JsonMap[] => requireJsonMapList(value ?? []);

export const toJsonMapOrNull = (value: unknown): JsonMap | null =>
  value === null || value === undefined ? null : copyMap(value);

export const jsonMapOrEmpty = (value: unknown): JsonMap => toJsonMapOrNull(value) ?? {};

/**
 * Reads the fields of an answer, `fieldsOf<ReminderRow>(map)`; a value of another kind than expected makes the whole
 * answer unusable.
 */
export function fieldsOf<Row>(map: JsonMap) {
  type Name = keyof Row & string;
  const read = <Value>(key: Name, kind: 'string' | 'number'): Value | null => {
    const value = map[key] ?? null;
    if (value != null && typeof value !== kind) throw new TypeError(`"${key}" is not a ${kind}`);
    return value as Value | null;
  };
  return {
    text: (key: Name) => read<string>(key, 'string'),
    number: (key: Name) => read<number>(key, 'number'),
    /** Only the boolean true counts. */
    flag: (key: Name) => map[key] === true,
    requiredText(key: Name): string {
      const text = read<string>(key, 'string');
      if (text == null) throw new TypeError(`"${key}" is missing`);
      return text;
    },
    list: (key: Name): unknown[] => {
      const value = map[key] ?? [];
      if (!Array.isArray(value)) throw new TypeError(`"${key}" is not a list`);
      return value;
    },
  };
}

/** Makes a row that lacks what a page can't do without a failure, instead of a gap on the page. */
export function mustHold<Row extends object>(
  rows: Row[],
  fields: { readonly [Name in keyof Row]?: 'string' | 'number' },
): Row[] {
  for (const [name, kind] of Object.entries(fields)) {
    const isSound = rows.every((row) => typeof row[name as keyof Row] === kind);
    if (!isSound) throw new TypeError(`"${name}" is not a ${kind}`);
  }
  return rows;
}

/**
 * The entries of a map in a lasting order, those with known keys first. A database returns the keys of what it has stored
 * in an order of its own.
 */
export function entriesInOrder<Value>(
  map: Readonly<Record<string, Value>>,
  known: readonly string[],
): [key: string, value: Value][] {
  const placeOf = (key: string) => (known.includes(key) ? known.indexOf(key) : known.length);
  return Object.entries(map).sort(
    ([one], [other]) => placeOf(one) - placeOf(other) || one.localeCompare(other),
  );
}
