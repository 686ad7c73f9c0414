import styles from './brand_badge.module.css';
import { BrandLogoMark } from './brand_logo_mark';

/** The mark on a white disc, in the middle of whatever room there is. */
export const BrandBadge = () => (
  <div className={styles.room}>
    <div className={styles.disc}>
      <BrandLogoMark size={120} />
    </div>
  </div>
);
