import { Activity, type ReactNode } from 'react';
import { noteTyping } from '../platform/typed_work';
import { LateContent } from './late_content';
import { ModalLayer } from './modal_layer';
import { PageContext } from './page_context';
import { PageFocus } from './page_focus';
import { type OpenPage, pageStack } from './page_stack';
import styles from './page_stack_view.module.css';

interface Frames {
  /** Shown while a page's own file is on its way. */
  loading: ReactNode;
  /** Stands around each page and catches what fails in it. */
  boundary: (page: ReactNode) => ReactNode;
}

/** Shows the top page and what lies over it; the pages below keep their state, hidden and at rest. */
export function PageStackView(frames: Frames) {
  const { pages, shown } = pageStack();
  const top = pages.findLastIndex((page) => page.presentation === 'page');
  return pages.map((page, index) => {
    if (page.presentation !== 'page')
      return <ModalLayer key={page.key} page={page} isCovered={index < top} {...frames} />;
    if (!shown.has(page.key)) return null;
    return <PageLayer key={page.key} page={page} isOnTop={index === top} {...frames} />;
  });
}

function PageLayer({ page, isOnTop, loading, boundary }: Frames & { page: OpenPage; isOnTop: boolean }) {
  return (
    <PageContext value={page}>
      <Activity mode={isOnTop ? 'visible' : 'hidden'}>
        <div className={styles.page} onInput={() => noteTyping(page.key)}>
          {boundary(
            <LateContent loading={loading}>
              {page.content}
              <PageFocus />
            </LateContent>,
          )}
        </div>
      </Activity>
    </PageContext>
  );
}
