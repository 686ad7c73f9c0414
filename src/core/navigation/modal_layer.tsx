import { Activity, type ReactNode, useLayoutEffect, useRef } from 'react';
import { noteTyping } from '../platform/typed_work';
import { LateContent } from './late_content';
import styles from './modal_layer.module.css';
import { PageContext } from './page_context';
import { goBack, type OpenPage } from './page_stack';
import { SnackHost } from './snack';

export const modalTitleId = (page: OpenPage): string => `modal-title-${page.key}`;

interface ModalLayerProps {
  page: OpenPage;
  /** A page lies over it, which nobody could reach while it shows. */
  isCovered: boolean;
  loading: ReactNode;
  boundary: (page: ReactNode) => ReactNode;
}

export const ModalLayer = ({ isCovered, ...layer }: ModalLayerProps) => (
  <Activity mode={isCovered ? 'hidden' : 'visible'}>
    <Modal {...layer} />
  </Activity>
);

/** A dialog or sheet: the browser keeps focus inside it and everything below out of reach. */
function Modal({ page, loading, boundary }: Omit<ModalLayerProps, 'isCovered'>) {
  const dialog = useRef<HTMLDialogElement>(null);
  const isPressedOutside = useRef(false);
  useLayoutEffect(() => {
    const shown = dialog.current;
    shown?.showModal();
    // Whoever goes back twice without a touch in between makes the browser close it, whatever the page says.
    const showAgain = () => shown?.showModal();
    shown?.addEventListener('close', showAgain);
    return () => {
      shown?.removeEventListener('close', showAgain);
      shown?.close();
    };
  }, []);
  return (
    <PageContext value={page}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes it, which arrives as the cancel event */}
      <dialog
        ref={dialog}
        className={`${styles.modal} ${page.presentation === 'sheet' ? styles.sheet : styles.dialog}`}
        aria-labelledby={modalTitleId(page)}
        onInput={() => noteTyping(page.key)}
        onCancel={(event) => {
          if (event.target !== dialog.current) return;
          event.preventDefault();
          goBack();
        }}
        // Selecting text can begin inside and end outside.
        onPointerDown={(event) => {
          isPressedOutside.current = event.target === dialog.current;
        }}
        onClick={(event) => {
          if (event.target === dialog.current && isPressedOutside.current) goBack();
        }}
      >
        <div className={styles.content}>
          {boundary(<LateContent loading={loading}>{page.content}</LateContent>)}
        </div>
        <SnackHost />
      </dialog>
    </PageContext>
  );
}
