import type { ReactNode } from 'react';
import styles from './page_body.module.css';

interface PageBodyProps {
  children: ReactNode;
  /** Stays at the bottom while the content scrolls, for the one action that the page is there for. */
  footer?: ReactNode;
}

/** What lies below a page's top bar: one readable column that scrolls by itself. */
export const PageBody = ({ children, footer }: PageBodyProps) => (
  <>
    <main className={styles.scroller}>
      <div className={styles.column}>{children}</div>
    </main>
    {footer && (
      <footer className={styles.footer} data-bottom-bar>
        <div className={styles.actions}>{footer}</div>
      </footer>
    )}
  </>
);
