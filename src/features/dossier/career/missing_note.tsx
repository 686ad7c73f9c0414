import styles from './missing_note.module.css';

/** Says what is missing in a list; who wanted to go on is led to it. */
export const MissingNote = ({ children }: { children: string }) => (
  <p className={styles.missing} tabIndex={-1} data-invalid="true">
    {children}
  </p>
);
