import { usePickLocalized } from '../../core/text/language';
import styles from './centred_page.module.css';

/** All that a build without its backend settings shows. */
export function NotConfiguredApp() {
  const pickLocalized = usePickLocalized();
  return (
    <main className={styles.page}>
      <p>
        {pickLocalized(
          "L'application n'est pas configurée. Contactez l'équipe Tuvela.",
          'The app is not configured. Please contact the Tuvela team.',
        )}
      </p>
    </main>
  );
}
