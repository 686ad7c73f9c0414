import { useEffect, useState } from 'react';

/** The text once nothing has been typed for a moment, so that a word costs one request instead of one a letter. */
export function useSettled(text: string, pause: number): string {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(text), pause);
    return () => clearTimeout(timer);
  }, [text, pause]);
  return settled;
}
