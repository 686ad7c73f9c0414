import { type ReactNode, Suspense, useLayoutEffect, useRef } from 'react';
import { SnackHost } from '../ui/snack';
import styles from './modal_layer.module.css';
import { PageContext } from './page_context';
import type { OpenPage } from './page_stack';

export const modalTitleId = (page: OpenPage): string => `modal-title-${page.key}`;

/** A dialog or sheet: the browser keeps focus inside it and everything below out of reach. */
export function ModalLayer({ page, loading }: { page: OpenPage; loading: ReactNode }) {
  const dialog = useRef<HTMLDialogElement>(null);
  useLayoutEffect(() => {
    const shown = dialog.current;
    shown?.showModal();
    return () => shown?.close();
  }, []);
  return (
    <PageContext value={page}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes it, which arrives as the cancel event */}
      <dialog
        ref={dialog}
        className={`${styles.modal} ${page.presentation === 'sheet' ? styles.sheet : styles.dialog}`}
        aria-labelledby={modalTitleId(page)}
        onCancel={(event) => {
          if (event.target !== dialog.current) return;
          event.preventDefault();
          page.close();
        }}
        onClick={(event) => {
          if (event.target === dialog.current) page.close();
        }}
      >
        <div className={styles.content}>
          <Suspense fallback={loading}>{page.content}</Suspense>
        </div>
        <SnackHost />
      </dialog>
    </PageContext>
  );
}
