import type { ReactNode } from 'react';
import styles from './card.module.css';

/** A plain surface; rows that stand in it become the lines of one list. */
export const Card = ({ children }: { children: ReactNode }) => (
  <div className={styles.card} data-holds-rows>
    {children}
  </div>
);
