import type { ReactNode } from 'react';
import styles from './pregnancy_summary_card.module.css';

interface HistoryPartProps<Row> {
  title: string;
  rows: readonly Row[] | null;
  /** They are short texts, one below the other. */
  areLines?: boolean;
  children: (row: Row, index: number) => ReactNode;
}

/** One kind of what has been written down about a pregnancy; nothing where there is none. */
export function HistoryPart<Row>({ title, rows, areLines, children }: HistoryPartProps<Row>) {
  if (!rows || rows.length === 0) return null;
  return (
    <>
      <h3 className={styles.heading}>{title}</h3>
      {areLines ? <ul className={styles.lines}>{rows.map(children)}</ul> : rows.map(children)}
    </>
  );
}
