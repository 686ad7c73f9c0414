import { LocaleController, useLanguage } from '../../text/language';
import styles from './language_switch.module.css';

const languages = [
  { code: 'fr', name: 'Français' },
  { code: 'en', name: 'English' },
] as const;

/** Changes the language before anybody is signed in. */
export function LanguageSwitch({ onDark = false }: { onDark?: boolean }) {
  const current = useLanguage();
  return (
    <div className={`${styles.languages} ${onDark ? styles.onDark : ''}`}>
      {languages.map(({ code, name }) => (
        <button
          key={code}
          type="button"
          lang={code}
          className={styles.language}
          disabled={code === current}
          aria-pressed={code === current}
          onClick={() => LocaleController.setLanguage(code)}
        >
          {name}
        </button>
      ))}
    </div>
  );
}
