import type { ReactNode } from 'react';
import IcOutlineInbox from '~icons/ic/outline-inbox';
import styles from './empty_note.module.css';

interface EmptyNoteProps {
  /** Where something is missing for a reason of its own. */
  icon?: ReactNode;
  children: ReactNode;
  /** How it fills: "Your prescriptions appear here once a doctor has signed them." */
  hint?: ReactNode;
  /** The button with the first step, where there is one. */
  action?: ReactNode;
}

/** Says that there is nothing yet, how that changes, and what to do about it. */
export const EmptyNote = ({
  icon = <IcOutlineInbox aria-hidden="true" />,
  children,
  hint,
  action,
}: EmptyNoteProps) => (
  <div className={styles.note}>
    {icon}
    {hint ? (
      <div>
        <p className={styles.missing}>{children}</p>
        <p>{hint}</p>
      </div>
    ) : (
      children
    )}
    {action}
  </div>
);
