import { usePickLocalized } from '../../text/language';
import { AppWordmark } from './app_wordmark';
import styles from './brand_header.module.css';
import { BrandLogoMark } from './brand_logo_mark';

/** The mark and the name in one row, as the title of the home dashboards. */
export function BrandHeader({ tagline }: { tagline: boolean }) {
  const pickLocalized = usePickLocalized();
  return (
    <span className={styles.header}>
      <BrandLogoMark size={34} />
      <span className={styles.texts}>
        <span className={styles.name}>
          <AppWordmark />
        </span>
        {tagline && (
          <span className={styles.tagline}>
            {pickLocalized('Votre santé, notre priorité', 'Your health, our priority')}
          </span>
        )}
      </span>
    </span>
  );
}
