import { type RefObject, useEffect, useState } from 'react';

/** Whether an element has come near enough to be seen soon: before that, nobody pays for what it shows. */
export function useIsNear(place: RefObject<Element | null>): boolean {
  const [isNear, setNear] = useState(false);
  useEffect(() => {
    if (isNear || !place.current) return;
    const watcher = new IntersectionObserver(([seen]) => setNear(seen?.isIntersecting ?? false), {
      rootMargin: '300px',
    });
    watcher.observe(place.current);
    return () => watcher.disconnect();
  }, [isNear, place]);
  return isNear;
}
