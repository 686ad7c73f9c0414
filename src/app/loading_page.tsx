import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { onboardingStateProvider } from '../core/account/onboarding';
import { SessionNotifier, sessionProvider } from '../core/account/session';
import { toAppError } from '../core/errors/app_error';
import { useLanguage, usePickLocalized } from '../core/text/language';
import { BrandLogoMark } from '../core/ui/brand_logo_mark';
import { PrimaryButton } from '../core/ui/primary_button';
import { Spinner } from '../core/ui/spinner';
import { TextButton } from '../core/ui/text_button';
import styles from './centred_page.module.css';

/** Shown until it is known where the person belongs; she is taken there without a tap. */
export function LoadingPage() {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const isActive = sessionProvider((session) => session.phase === 'active');
  const onboarding = useQuery({ ...onboardingStateProvider, enabled: false });
  const [isLeaving, setLeaving] = useState(false);

  if (isActive && onboarding.error && !onboarding.isFetching) {
    return (
      <main className={styles.page}>
        <p role="alert">{toAppError(onboarding.error).messageIn(language)}</p>
        <PrimaryButton label={pickLocalized('Réessayer', 'Try again')} onPress={() => onboarding.refetch()} />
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
