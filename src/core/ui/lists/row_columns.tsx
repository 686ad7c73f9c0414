import type { ReactNode } from 'react';
import { Card } from './card';
import styles from './row_columns.module.css';

/** The rows of one list, as in a `Card`; on a large screen they stand side by side. */
export const RowColumns = ({ children }: { children: ReactNode }) => (
  <div className={styles.columns}>
    <Card>{children}</Card>
  </div>
);
