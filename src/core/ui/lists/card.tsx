import type { ReactNode } from 'react';
import styles from './card.module.css';

interface CardProps {
  children: ReactNode;
  /** Somebody has to act on it now. */
  alarming?: boolean;
}

/** A plain surface; rows that stand in it become the lines of one list. */
export const Card = ({ children, alarming }: CardProps) => (
  <div className={styles.card} data-holds-rows data-alarming={alarming || undefined}>
    {children}
  </div>
);
