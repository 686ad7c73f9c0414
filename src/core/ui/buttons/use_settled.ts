import { useEffect, useState } from 'react';

/** False for the first moments of a button that takes the place of another one: a tap was still meant for that. */
export function useSettled(after: number): boolean {
  const [isSettled, setSettled] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(true), after);
    return () => clearTimeout(timer);
  }, [after]);
  return isSettled;
}
