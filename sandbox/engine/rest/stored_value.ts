import { asSent } from './instants';

/** The database keeps the keys of a JSON value by their length, then by their letters. */
export function asStored(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(asStored);
  if (typeof value !== 'object' || value === null) return asSent(value);
  const entries = Object.entries(value).sort(
    ([one], [other]) => one.length - other.length || (one < other ? -1 : 1),
  );
  return Object.fromEntries(entries.map(([key, content]) => [key, asStored(content)]));
}
