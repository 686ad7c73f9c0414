const collator = new Intl.Collator('fr');
const instant = /^\d{4}-\d\d-\d\dT/;

/** In microseconds. */
function timeOf(text: string): number {
  const [, microseconds = ''] = /\.\d{3}(\d{1,3})/.exec(text) ?? [];
  return Date.parse(text) * 1000 + Number(microseconds.padEnd(3, '0'));
}

const areInstants = (left: string, right: string) => instant.test(left) && instant.test(right);

/** Orders two values of a column, or a value and the text of a filter, as the database would. */
export function compare(value: unknown, other: unknown): number {
  if (typeof value === 'number') return value - Number(other);
  const [left, right] = [String(value), String(other)];
  if (areInstants(left, right)) return timeOf(left) - timeOf(right);
  return collator.compare(left, right);
}

/** Whether a value is the one that the text of a filter names. */
export function isEqual(value: unknown, text: string): boolean {
  if (typeof value === 'number') return value === Number(text);
  return String(value) === text || (areInstants(String(value), text) && compare(value, text) === 0);
}
