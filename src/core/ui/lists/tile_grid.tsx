import type { CSSProperties, ReactNode } from 'react';
import styles from './tile_grid.module.css';

interface TileGridProps {
  /** How many stand side by side on an ordinary phone; larger texts get fewer, larger screens one more. */
  columns: 2 | 3 | 4;
  children: ReactNode;
}

/** Tiles of equal size. */
export const TileGrid = ({ columns, children }: TileGridProps) => (
  <div className={styles.grid} style={{ '--columns': columns } as CSSProperties}>
    {children}
  </div>
);
