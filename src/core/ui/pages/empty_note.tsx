import type { ReactNode } from 'react';
import IcOutlineInbox from '~icons/ic/outline-inbox';
import styles from './empty_note.module.css';

/** Says that there is nothing yet, and perhaps what to do about it. */
export const EmptyNote = ({ children }: { children: ReactNode }) => (
  <div className={styles.note}>
    <IcOutlineInbox aria-hidden="true" />
    {children}
  </div>
);
