import styles from './in_words.module.css';

/** What a code means, below the line in which it stands as it was received. */
export const InWords = ({ children }: { children: string }) => (
  <span className={styles.words}>{children}</span>
);
