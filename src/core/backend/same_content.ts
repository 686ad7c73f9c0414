import { hashKey } from '@tanstack/react-query';

/** Whether two answers hold the same, in whatever order their fields stand. */
export const isSameContent = (one: unknown, other: unknown): boolean =>
  hashKey([{ one }]) === hashKey([{ one: other }]);
