import type { ReactNode } from 'react';
import { AppTopBar } from './app_top_bar';
import { PageBody } from './page_body';

interface SimplePageProps {
  title: string;
  children: ReactNode;
  /** Icon buttons in the top bar. */
  actions?: ReactNode;
  /** Stays at the bottom while the content scrolls. */
  footer?: ReactNode;
  /** Reads everything again; the page can then be pulled down. */
  onRefresh?: () => Promise<unknown>;
}

/** The frame of nearly every page. */
export const SimplePage = ({ title, children, actions, footer, onRefresh }: SimplePageProps) => (
  <>
    <AppTopBar title={title} actions={actions} />
    <PageBody footer={footer} onRefresh={onRefresh}>
      {children}
    </PageBody>
  </>
);
