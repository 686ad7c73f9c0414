import { type ReactNode, Suspense, useRef } from 'react';
import { useIsNear } from '../facts/use_is_near';
import { KeptRoom } from './kept_room';

interface WhenNearProps {
  /** Those of the room that it takes once it is there. */
  name: string;
  usualHeight: number;
  children: ReactNode;
}

/** What lies far below is fetched and read once somebody scrolls there: data costs money. */
export function WhenNear({ children, ...room }: WhenNearProps) {
  const place = useRef<HTMLDivElement>(null);
  const isNear = useIsNear(place);
  const coming = <KeptRoom of={{ data: undefined, isPending: true }} isFar={!isNear} {...room} />;
  return <div ref={place}>{isNear ? <Suspense fallback={coming}>{children}</Suspense> : coming}</div>;
}
