import { usePickLocalized } from '../../text/language';
import { AppWordmark } from './app_wordmark';
import styles from './brand_wordmark.module.css';

/** The name above what the application promises, below a large mark. */
export function BrandWordmark() {
  const pickLocalized = usePickLocalized();
  return (
    <p className={styles.wordmark}>
      <AppWordmark />
      <span className={styles.tagline}>
        {pickLocalized('Votre santé, notre priorité', 'Your health, our priority')}
      </span>
    </p>
  );
}
