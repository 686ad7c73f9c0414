import type { ReactNode } from 'react';
import { AppTopBar, type BarActions } from './app_top_bar';
import { PageBody } from './page_body';

interface SimplePageProps extends BarActions {
  title: string;
  /** Says in a few words what the page is about. */
  subtitle?: ReactNode;
  /** Stands below the title and stays there, such as the strip that tells for whom somebody acts. */
  extra?: ReactNode;
  children: ReactNode;
  /** False where nobody leaves without ending something first. */
  automaticNavigation?: boolean;
  /** Reads everything again; the page can then be pulled down. */
  onRefresh?: () => Promise<unknown>;
  /** What it holds arranges itself in columns on a large screen. */
  wide?: boolean;
}

/** The frame of nearly every page. A `TaskForm` in it puts its button to the bottom. */
export const SimplePage = ({ children, onRefresh, wide, ...bar }: SimplePageProps) => (
  <>
    <AppTopBar {...bar} />
    <PageBody onRefresh={onRefresh} wide={wide}>
      {children}
    </PageBody>
  </>
);
