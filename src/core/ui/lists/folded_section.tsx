import type { ReactNode } from 'react';
import IcRoundExpandMore from '~icons/ic/round-expand-more';
import styles from './folded_section.module.css';

interface FoldedSectionProps {
  title: string;
  /** How much stands in it. */
  count: number;
  children: ReactNode;
}

/** The last section of a page: what is over, and what somebody looks up now and then. */
export const FoldedSection = ({ title, count, children }: FoldedSectionProps) => (
  <details>
    <summary className={styles.title}>
      {`${title} (${count})`}
      <IcRoundExpandMore aria-hidden="true" />
    </summary>
    <div className={styles.content}>{children}</div>
  </details>
);
