import { type ReactNode, useLayoutEffect, useRef } from 'react';

interface HeldHeightProps {
  /** From then on it stays as high as it was. */
  isHeld: boolean;
  children: ReactNode;
}

/** Keeps what lies below in its place when pressed buttons go away: the next card's would come under the finger. */
export function HeldHeight({ isHeld, children }: HeldHeightProps) {
  const element = useRef<HTMLDivElement>(null);
  const height = useRef(0);
  useLayoutEffect(() => {
    if (!element.current) return;
    if (!isHeld) height.current = element.current.offsetHeight;
    element.current.style.minHeight = isHeld ? `${height.current}px` : '';
  });
  return <div ref={element}>{children}</div>;
}
