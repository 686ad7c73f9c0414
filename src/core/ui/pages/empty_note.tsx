import type { ReactNode } from 'react';
import IcOutlineInbox from '~icons/ic/outline-inbox';
import styles from './empty_note.module.css';

interface EmptyNoteProps {
  /** Where something is missing for a reason of its own. */
  icon?: ReactNode;
  children: ReactNode;
}

/** Says that there is nothing yet, and perhaps what to do about it. */
export const EmptyNote = ({ icon = <IcOutlineInbox aria-hidden="true" />, children }: EmptyNoteProps) => (
  <div className={styles.note}>
    {icon}
    {children}
  </div>
);
