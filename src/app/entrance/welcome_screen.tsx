import { useState } from 'react';
import IcRoundArrowForward from '~icons/ic/round-arrow-forward';
import { goTo } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { BrandLogoMark } from '../../core/ui/brand/brand_logo_mark';
import { LanguageSwitch } from '../../core/ui/brand/language_switch';
import { useWelcomePictures, WelcomePictures } from './welcome_pictures';
import styles from './welcome_screen.module.css';

export function WelcomeScreen() {
  const pickLocalized = usePickLocalized();
  const pictures = useWelcomePictures();
  const [current, setCurrent] = useState(0);
  return (
    <main className={styles.page}>
      {pictures.length > 0 && <WelcomePictures pictures={pictures} current={current} onShow={setCurrent} />}
      <div className={styles.content}>
        {pictures.length > 1 && (
          <div className={styles.progress} aria-hidden="true">
            <div style={{ width: `${((current + 1) / pictures.length) * 100}%` }} />
          </div>
        )}
        <div className={styles.space}>
          <div className={styles.disc}>
            <BrandLogoMark size={200} />
          </div>
        </div>
        <h1 className={styles.name} tabIndex={-1}>
          TUVELA <span>RDC</span>
        </h1>
        <p className={styles.tagline}>
          {pickLocalized('Votre santé, notre priorité', 'Your health, our priority')}
        </p>
        <p className={styles.purpose}>
          {pickLocalized(
            'Une plateforme de santé connectée pour tous en République démocratique du Congo.',
            'A connected health platform for everyone in the Democratic Republic of the Congo.',
          )}
        </p>
        <button type="button" className={styles.start} onClick={() => goTo('/sign-in')}>
          {pickLocalized('Commencer', 'Get started')}
          <IcRoundArrowForward aria-hidden="true" />
        </button>
        <LanguageSwitch onDark />
        <p className={styles.values}>
          {pickLocalized('Santé • Confiance • Innovation', 'Health • Trust • Innovation')}
        </p>
      </div>
    </main>
  );
}
