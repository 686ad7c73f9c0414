import { usePickLocalized } from '../../text/language';
import { BrandName } from './brand_name';
import styles from './brand_wordmark.module.css';

/** The name over the tagline; `size` is the height of the name's letters. */
export function BrandWordmark({ size }: { size: number }) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.wordmark} style={{ fontSize: `${size / 16}rem` }}>
      <p className={styles.name}>
        <BrandName />
      </p>
      <p className={styles.tagline}>
        {pickLocalized('Votre santé, notre priorité', 'Your health, our priority')}
      </p>
    </div>
  );
}
