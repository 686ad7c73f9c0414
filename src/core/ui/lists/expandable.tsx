import type { ReactNode } from 'react';
import IcRoundExpandMore from '~icons/ic/round-expand-more';
import styles from './expandable.module.css';

interface ExpandableProps {
  title: string;
  subtitle?: string;
  /** It shows more from the start. */
  startsOpen?: boolean;
  /** What it shows are the lines of one list. */
  holdsRows?: boolean;
  children: ReactNode;
}

/** A line that opens to show more; in a card, one between others. */
export const Expandable = ({ title, subtitle, startsOpen, holdsRows, children }: ExpandableProps) => (
  <details className={styles.expandable} open={startsOpen}>
    <summary className={styles.title}>
      <span>
        {title}
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      <IcRoundExpandMore aria-hidden="true" />
    </summary>
    <div className={styles.content} data-holds-rows={holdsRows}>
      {children}
    </div>
  </details>
);
