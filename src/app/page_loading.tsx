import { useEffect, useState } from 'react';
import { goBack } from '../core/navigation/page_stack';
import { mustWaitForNetwork, onFileIsWaiting } from '../core/platform/network';
import { usePickLocalized } from '../core/text/language';
import { TextButton } from '../core/ui/buttons/text_button';
import { Spinner } from '../core/ui/pages/spinner';
import styles from './entrance/centred_page.module.css';

const patience = 6_000;

/** Stands in for a page whose own file is on its way, and says why when it doesn't come. */
export function PageLoading() {
  const pickLocalized = usePickLocalized();
  const [isMissing, setMissing] = useState(mustWaitForNetwork);
  const [isSlow, setSlow] = useState(false);
  useEffect(() => onFileIsWaiting(() => setMissing(true)), []);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), patience);
    return () => clearTimeout(timer);
  }, []);
  return (
    <main className={styles.page}>
      <Spinner />
      {(isMissing || isSlow) && (
        <>
          <p role="status">
            {isMissing
              ? pickLocalized(
                  "Cette page n'est pas encore sur ce téléphone. Elle s'ouvre dès que le réseau revient.",
                  "This page isn't on this phone yet. It opens as soon as the network is back.",
                )
              : pickLocalized(
                  "La connexion est lente. La page s'ouvre dès que possible.",
                  'The connection is slow. The page opens as soon as it can.',
                )}
          </p>
          <TextButton label={pickLocalized('Retour', 'Back')} onPress={goBack} />
        </>
      )}
    </main>
  );
}
