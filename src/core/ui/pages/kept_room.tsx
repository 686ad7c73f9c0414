import type { UseQueryResult } from '@tanstack/react-query';
import { type ReactNode, useEffect, useRef } from 'react';
import { readPreference, writePreference } from '../../state/preferences';
import styles from './kept_room.module.css';
import { Spinner } from './spinner';

interface KeptRoomProps {
  of: Pick<UseQueryResult<unknown>, 'data' | 'isPending'>;
  /** Tells apart what keeps room on this phone. */
  name: string;
  /** The height to begin with, before anything has been shown here. */
  usualHeight?: number;
  /** Nothing turns for what nobody has asked for yet. */
  isFar?: boolean;
  children?: ReactNode;
}

const keyOf = (name: string) => `tuvela.room.${name}`;

/** Whether this phone has shown it before; the first time nobody knows how much room it takes. */
export const isRoomKnown = (name: string): boolean => readPreference(keyOf(name)) != null;

/**
 * Holds as much room as its content took the last time until what is being read arrives, so that nothing is
 * pushed away under somebody's finger.
 */
export function KeptRoom({
  of: { data, isPending },
  name,
  usualHeight = 0,
  isFar = false,
  children,
}: KeptRoomProps) {
  const room = useRef<HTMLDivElement>(null);
  const key = keyOf(name);
  useEffect(() => {
    if (data === undefined || !room.current) return;
    writePreference(key, String(room.current.getBoundingClientRect().height));
  }, [data, key]);
  // Each state has its own element: browsers report one that changes so much as one that has jumped.
  const height = isPending ? Number(readPreference(key) ?? usualHeight) : 0;
  if (height > 0) {
    return (
      <div key="coming" className={styles.coming} style={{ height }}>
        {!isFar && <Spinner />}
      </div>
    );
  }
  return (
    <div key="room" ref={room} className={styles.room}>
      {children}
    </div>
  );
}
