import type { ReactNode } from 'react';
import styles from './card_columns.module.css';

/** Cards below each other; on a large screen they fill several columns, each from top to bottom. */
export const CardColumns = ({ children }: { children: ReactNode }) => (
  <div className={styles.columns}>{children}</div>
);
