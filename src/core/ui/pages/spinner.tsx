import styles from './spinner.module.css';

/** Turns while something is on its way; the label is read out, and shown where there is room for it. */
export function Spinner({ label }: { label?: string }) {
  if (label === undefined) return <span className={styles.ring} aria-hidden="true" />;
  return (
    <span className={styles.labelled} role="status">
      <span className={styles.ring} aria-hidden="true" />
      {label}
    </span>
  );
}
