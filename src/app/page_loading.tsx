import { useEffect, useState } from 'react';
import { goBack } from '../core/navigation/page_stack';
import { usePickLocalized } from '../core/text/language';
import { TextButton } from '../core/ui/buttons/text_button';
import { Spinner } from '../core/ui/pages/spinner';
import styles from './entrance/centred_page.module.css';

const patience = 6_000;

/** Stands in for a page whose own file is on its way, and says so when that takes long. */
export function PageLoading() {
  const pickLocalized = usePickLocalized();
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), patience);
    return () => clearTimeout(timer);
  }, []);
  return (
    <main className={styles.page}>
      <Spinner />
      {isSlow && (
        <>
          <p role="status">
            {pickLocalized(
              "La connexion est lente ou coupée. La page s'ouvre dès que possible.",
              'The connection is slow or gone. The page opens as soon as it can.',
            )}
          </p>
          <TextButton label={pickLocalized('Retour', 'Back')} onPress={goBack} />
        </>
      )}
    </main>
  );
}
