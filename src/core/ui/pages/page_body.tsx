import type { ReactNode } from 'react';
import styles from './page_body.module.css';
import { RefreshableList } from './refreshable_list';

interface PageBodyProps {
  children: ReactNode;
  /** Stays at the bottom while the content scrolls, for the one action that the page is there for. */
  footer?: ReactNode;
  /** Reads everything again; the page can then be pulled down. */
  onRefresh?: () => Promise<unknown>;
}

/** What lies below a page's top bar: one readable column that scrolls by itself. */
export function PageBody({ children, footer, onRefresh }: PageBodyProps) {
  const column = <div className={styles.column}>{children}</div>;
  return (
    <>
      {onRefresh ? (
        <RefreshableList onRefresh={onRefresh}>{column}</RefreshableList>
      ) : (
        <main className={styles.scroller}>{column}</main>
      )}
      {footer && (
        <footer className={styles.footer} data-bottom-bar>
          <div className={styles.actions}>{footer}</div>
        </footer>
      )}
    </>
  );
}
