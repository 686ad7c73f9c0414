import { hashKey } from '@tanstack/react-query';
import { isMap } from './json_map';

/** One text for the same content, in whatever order its fields stand: to find it again among many. */
export const contentKey = (content: unknown): string => hashKey([{ content }]);

export const isSameContent = (one: unknown, other: unknown): boolean => contentKey(one) === contentKey(other);

/** The backend may leave out of an answer what was sent as null. */
export function withoutNulls<Content>(content: Content): Content {
  if (Array.isArray(content)) return content.map(withoutNulls) as Content;
  // An instant stays one.
  if (!isMap(content) || content instanceof Date) return content;
  const filled = Object.entries(content).filter(([, value]) => value !== null);
  return Object.fromEntries(filled.map(([name, value]) => [name, withoutNulls(value)])) as Content;
}

export const isSameAnswer = (answer: unknown, sent: unknown): boolean =>
  isSameContent(withoutNulls(answer), withoutNulls(sent));
