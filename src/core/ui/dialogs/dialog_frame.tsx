import { type ReactNode, useRef } from 'react';
import IcRoundClose from '~icons/ic/round-close';
import { modalTitleId } from '../../navigation/modal_layer';
import { usePage } from '../../navigation/page_context';
import { useLateHeading } from '../../navigation/page_focus';
import { goBack } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import styles from './dialog_frame.module.css';
import { useDraggableHeight } from './use_draggable_height';

interface DialogFrameProps {
  title: string;
  /** Stands in front of the title. */
  icon?: ReactNode;
  children?: ReactNode;
  /** The buttons at the lower edge, the confirming one last. */
  actions?: ReactNode;
  /** Stays in sight above them, however long the content is: a failure, or the one button of a sheet. */
  bottom?: ReactNode;
  /** Neither of two answers is easier to hit than the other. */
  hasEvenActions?: boolean;
  /**
   * For a search, whose results come and go: most of the screen, or as many hundredths of it, and then as much as a
   * finger pulls it to. Its last element scrolls.
   */
  isTall?: boolean | number;
}

/** What stands in every dialog and sheet; both are opened with `pushView`. */
export function DialogFrame({
  title,
  icon,
  children,
  actions,
  bottom,
  hasEvenActions,
  isTall,
}: DialogFrameProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const frame = useRef<HTMLDivElement>(null);
  useDraggableHeight(frame, Boolean(isTall));
  return (
    <div
      ref={frame}
      className={styles.frame}
      data-tall={Boolean(isTall) || undefined}
      style={typeof isTall === 'number' ? { height: `${isTall}dvh` } : undefined}
    >
      <header className={styles.header}>
        {icon && (
          <span className={styles.icon} aria-hidden="true">
            {icon}
          </span>
        )}
        <h2 ref={useLateHeading()} id={modalTitleId(page)} className={styles.title}>
          {title}
        </h2>
        {!actions && (
          <IconButton label={pickLocalized('Fermer', 'Close')} icon={<IcRoundClose />} onPress={goBack} />
        )}
      </header>
      {children && <div className={styles.content}>{children}</div>}
      {(actions || bottom) && (
        <footer className={styles.footer}>
          {bottom}
          {actions && (
            <div className={styles.actions} data-even={hasEvenActions}>
              {actions}
            </div>
          )}
        </footer>
      )}
    </div>
  );
}
