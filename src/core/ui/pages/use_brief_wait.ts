import { useEffect, useState } from 'react';

/** In milliseconds. On a line that hangs the rest of the page comes all the same. */
const longest = 3000;

/**
 * Whether something still waits for what comes above it, so that it isn't pushed away under somebody's finger. Once it
 * stands there, it stays: another try to read what comes above takes it away no more.
 */
export function useBriefWait(isComing: boolean): boolean {
  const [isOver, setOver] = useState(false);
  if (!isComing && !isOver) setOver(true);
  useEffect(() => {
    if (!isComing) return;
    const end = setTimeout(() => setOver(true), longest);
    return () => clearTimeout(end);
  }, [isComing]);
  return isComing && !isOver;
}
