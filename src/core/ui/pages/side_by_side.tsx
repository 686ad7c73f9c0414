import type { ReactNode } from 'react';
import styles from './side_by_side.module.css';

interface SideBySideProps {
  children: ReactNode;
  /** Stands to the right on a large screen, and below on a phone. */
  beside: ReactNode;
}

/** Two parts of a `wide` page, such as what there is to do now and what was before. */
export const SideBySide = ({ children, beside }: SideBySideProps) => (
  <div className={styles.parts}>
    <div>{children}</div>
    <div>{beside}</div>
  </div>
);
