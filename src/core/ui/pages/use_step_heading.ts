import { useEffect, useRef } from 'react';

/** Another step begins at its top, and is read out by its name. */
export function useStepHeading<Heading extends HTMLElement>(step: number) {
  const heading = useRef<Heading>(null);
  const shown = useRef(step);
  useEffect(() => {
    if (shown.current === step) return;
    shown.current = step;
    heading.current?.closest('main')?.scrollTo(0, 0);
    heading.current?.focus({ preventScroll: true });
  }, [step]);
  return heading;
}
