/** The number by which others find somebody: it is the same wherever she reads it. */
export const personCode = (userId: string): string =>
  `TVP-${String(Number.parseInt(userId.replaceAll('-', '').slice(0, 12), 16) % 1e8).padStart(8, '0')}`;
