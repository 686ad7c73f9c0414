import { hashKey } from '@tanstack/react-query';

/** One text for the same content, in whatever order its fields stand: to find it again among many. */
export const contentKey = (content: unknown): string => hashKey([{ content }]);

export const isSameContent = (one: unknown, other: unknown): boolean => contentKey(one) === contentKey(other);
