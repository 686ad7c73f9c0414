import { asSent } from './instants';

const written = new WeakSet<object>();

/** For what a procedure answers as `json`: its keys, and those of all within it, stay as they were written. */
export function inWrittenOrder<Answer extends object>(answer: Answer): Answer {
  written.add(answer);
  return answer;
}

/** The database keeps the keys of any other JSON value by their length, then by their letters. */
export function asStored(value: unknown, isWithinWritten = false): unknown {
  if (Array.isArray(value)) return value.map((each) => asStored(each, isWithinWritten));
  if (typeof value !== 'object' || value === null) return asSent(value);
  const entries = Object.entries(value);
  const isWritten = isWithinWritten || written.has(value);
  if (!isWritten) entries.sort(([one], [other]) => one.length - other.length || (one < other ? -1 : 1));
  return Object.fromEntries(entries.map(([key, content]) => [key, asStored(content, isWritten)]));
}
