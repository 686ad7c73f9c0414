import type { ReactNode } from 'react';
import styles from './section_title.module.css';

interface SectionTitleProps {
  title: string;
  /** A small button for the whole section. */
  action?: ReactNode;
}

/** Names what follows on a page of several sections. */
export const SectionTitle = ({ title, action }: SectionTitleProps) => (
  <div className={styles.row}>
    <h2 className={styles.title}>{title}</h2>
    {action}
  </div>
);
