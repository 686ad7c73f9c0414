import { useState } from 'react';
import { SessionNotifier } from '../core/account/session';
import { toAppError } from '../core/errors/app_error';
import { useLanguage, usePickLocalized } from '../core/text/language';
import { BrandLogoMark } from '../core/ui/brand_logo_mark';
import { PrimaryButton } from '../core/ui/primary_button';
import { Spinner } from '../core/ui/spinner';
import { TextButton } from '../core/ui/text_button';
import styles from './centred_page.module.css';
import { onboardingGate, watchOnboarding } from './onboarding_gate';

/** Shown until it is known where the person belongs; she is taken there without a tap. */
export function LoadingPage() {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const onboarding = onboardingGate((gate) => gate.onboarding);
  const [isLeaving, setLeaving] = useState(false);

  if (onboarding.is === 'failed') {
    return (
      <main className={styles.page}>
        <p role="alert">{toAppError(onboarding.failure).messageIn(language)}</p>
        <PrimaryButton label={pickLocalized('Réessayer', 'Try again')} onPress={watchOnboarding} />
        <TextButton
          label={pickLocalized('Se déconnecter', 'Sign out')}
          busy={isLeaving}
          onPress={() => {
            setLeaving(true);
            void SessionNotifier.signOut();
          }}
        />
      </main>
    );
  }
  return (
    <main className={styles.page}>
      <BrandLogoMark size={120} />
      <Spinner />
      <p role="status">{pickLocalized('Chargement…', 'Loading…')}</p>
    </main>
  );
}
