/** For lists that stay open all day, and on which colleagues work as well. */
export const sharedWork = {
  staleTime: 0,
  refetchOnWindowFocus: 'always',
  refetchInterval: 60_000,
} as const;
