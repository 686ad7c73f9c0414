import { usePickLocalized } from '../../core/text/language';
import { Spinner } from '../../core/ui/spinner';
import styles from './panel_loading.module.css';

/** Keeps the room of a short list while it is read. */
export function PanelLoading() {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.loading}>
      <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
    </div>
  );
}
