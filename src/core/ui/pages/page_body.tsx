import { createContext, type HTMLAttributes, type ReactNode, useContext, useState } from 'react';
import { NoteAboveHours } from '../facts/wrong_clock_note';
import { BottomBarPlace } from './bottom_bar';
import styles from './page_body.module.css';
import { RefreshableList } from './refreshable_list';

interface PageBodyProps {
  children: ReactNode;
  /** Reads everything again; the page can then be pulled down. */
  onRefresh?: () => Promise<unknown>;
  /** What it holds arranges itself in columns on a large screen, such as a ward's computer. */
  wide?: boolean;
}

/** Makes the column the panel of a tab: around the page's main part a panel would belong to no part of the page. */
export const PanelOfTab = createContext<HTMLAttributes<HTMLElement> | undefined>(undefined);

/** What lies below a page's top bar: one readable column that scrolls by itself, and room for a `BottomBar`. */
export function PageBody({ children, onRefresh, wide }: PageBodyProps) {
  const [bottom, setBottom] = useState<HTMLElement | null>(null);
  const panel = useContext(PanelOfTab);
  const column = (
    <div {...panel} className={styles.column} data-wide={wide}>
      <BottomBarPlace value={bottom}>
        <NoteAboveHours />
        {children}
      </BottomBarPlace>
    </div>
  );
  return (
    <>
      {onRefresh ? (
        <RefreshableList onRefresh={onRefresh} wide={wide}>
          {column}
        </RefreshableList>
      ) : (
        <main className={styles.scroller}>{column}</main>
      )}
      <footer className={styles.footer} data-bottom-bar>
        <div ref={setBottom} className={styles.actions} />
      </footer>
    </>
  );
}
