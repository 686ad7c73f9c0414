import type { ReactNode } from 'react';
import { Card } from './card';
import styles from './row_columns.module.css';
import { SectionCard, type SectionCardProps } from './section_card';

/** The rows of one list, as in a `Card`; on a large screen they stand side by side. */
export const RowColumns = ({ children }: { children: ReactNode }) => (
  <div className={styles.columns}>
    <Card>{children}</Card>
  </div>
);

/** The same with a title; what is said about all rows stands above them. */
export const SectionOfRows = (section: SectionCardProps) => (
  <div className={styles.columns}>
    <SectionCard {...section} />
  </div>
);
