import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';

/**
 * Takes the focus to the heading of a page that opens, and back to where it was when a page shows again.
 * Stands behind the page's content, beside it, so that it finds the heading there.
 */
export function PageFocus() {
  const marker = useRef<HTMLSpanElement>(null);
  const left = useRef<HTMLElement | null>(null);
  useLayoutEffect(() => {
    const page = marker.current?.parentElement;
    if (!page) return;
    if (!page.contains(document.activeElement)) {
      const target = left.current?.isConnected ? left.current : page.querySelector<HTMLElement>('h1');
      target?.focus({ preventScroll: true });
    }
    return () => {
      const active = document.activeElement;
      left.current = active instanceof HTMLElement && page.contains(active) ? active : null;
    };
  }, []);
  return <span ref={marker} hidden />;
}

/**
 * For a heading that appears after its page or dialog has opened: it takes the focus once, unless something in there has
 * it.
 */
export function useLateHeading(): RefObject<HTMLHeadingElement | null> {
  const heading = useRef<HTMLHeadingElement>(null);
  const hasAppeared = useRef(false);
  useEffect(() => {
    if (hasAppeared.current) return;
    hasAppeared.current = true;
    const title = heading.current;
    if (!title || !document.activeElement?.contains(title)) return;
    // Where it doesn't come late, the browser looks for what can be pressed or filled in.
    title.tabIndex = -1;
    title.focus({ preventScroll: true });
  }, []);
  return heading;
}
