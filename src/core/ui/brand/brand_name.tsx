import styles from './brand_name.module.css';

/** The name in its two colours, as large and heavy as the text around it. */
export const BrandName = () => (
  <>
    <span className={styles.name}>TUVELA </span>
    <span className={styles.country}>RDC</span>
  </>
);
