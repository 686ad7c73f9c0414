import { Spinner } from '../core/ui/spinner';
import styles from './centred_page.module.css';

/** Stands in for a page whose own file is on its way. */
export const PageLoading = () => (
  <main className={styles.page}>
    <Spinner />
  </main>
);
