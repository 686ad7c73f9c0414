import type { ReactNode } from 'react';
import IcRoundExpandMore from '~icons/ic/round-expand-more';
import styles from './expandable.module.css';

interface ExpandableProps {
  title: string;
  children: ReactNode;
}

/** A line that opens to show more; in a card, one between others. */
export const Expandable = ({ title, children }: ExpandableProps) => (
  <details className={styles.expandable}>
    <summary className={styles.title}>
      {title}
      <IcRoundExpandMore aria-hidden="true" />
    </summary>
    <div className={styles.content}>{children}</div>
  </details>
);
