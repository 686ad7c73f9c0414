const collator = new Intl.Collator('fr');
const instant = /^\d{4}-\d\d-\d\dT/;

/** Orders two values of a column, or a value and the text of a filter, as the database would. */
export function compare(value: unknown, other: unknown): number {
  if (typeof value === 'number') return value - Number(other);
  const [left, right] = [String(value), String(other)];
  if (instant.test(left) && instant.test(right)) return Date.parse(left) - Date.parse(right);
  return collator.compare(left, right);
}
