import type { ReactNode } from 'react';
import styles from './unbroken.module.css';

/** What is read, dictated or compared in one piece, such as a record's number with its hyphens. */
export const Unbroken = ({ children }: { children: ReactNode }) => (
  <span className={styles.whole}>{children}</span>
);
