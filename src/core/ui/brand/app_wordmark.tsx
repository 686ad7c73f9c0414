import styles from './app_wordmark.module.css';

/** The name in its two colours, as large and heavy as the text around it. */
export const AppWordmark = () => (
  <>
    <span className={styles.name}>TUVELA </span>
    <span className={styles.country}>RDC</span>
  </>
);
