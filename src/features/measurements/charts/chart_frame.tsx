import type { ReactNode } from 'react';
import styles from './chart_frame.module.css';

interface ChartFrameProps {
  /** From top to bottom, evenly apart. */
  values: readonly string[];
  /** What stands below the left and the right end. */
  ends: readonly [string, string];
  /** Draws a line for each value. */
  hasGrid?: boolean;
  isTall?: boolean;
  /** A drawing that fills its room. */
  children: ReactNode;
}

/** Puts the numbers beside a drawing. They are text, which grows with that of the page. */
export const ChartFrame = ({ values, ends, hasGrid, isTall, children }: ChartFrameProps) => (
  <div className={styles.frame} data-tall={isTall || undefined} aria-hidden="true">
    <div className={styles.values}>
      {values.map((value, index) => (
        <span key={index}>{value}</span>
      ))}
    </div>
    <div className={styles.drawing}>
      {hasGrid && (
        <div className={styles.grid}>
          {values.map((_, index) => (
            <span key={index} />
          ))}
        </div>
      )}
      {children}
    </div>
    <div className={styles.ends}>
      <span>{ends[0]}</span>
      <span>{ends[1]}</span>
    </div>
  </div>
);
