import IcRoundEmergency from '~icons/ic/round-emergency';
import { sessionProvider } from '../../core/account/session';
import { goTo } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { BrandLogoMark } from '../../core/ui/brand/brand_logo_mark';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { Spinner } from '../../core/ui/pages/spinner';
import { FailedStart } from '../../features/access/failed_start';
import { onboardingGate, watchOnboarding } from '../onboarding_gate';
import styles from './centred_page.module.css';

/** Shown until it is known where the person belongs; she is taken there without a tap. */
export function LoadingPage() {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  // On a weak line this page can stay for long, and somebody in danger can't wait for it.
  const isSignedIn = sessionProvider(({ phase }) => phase === 'registering' || phase === 'active');
  const onboarding = onboardingGate((gate) => gate.onboarding);

  if (onboarding.is === 'failed') {
    return (
      <main className={styles.page}>
        <FailedStart message={wording(onboarding.error.sentence)} onRetry={watchOnboarding} />
      </main>
    );
  }
  return (
    <main className={styles.page}>
      <BrandLogoMark size={120} />
      <Spinner />
      <p role="status">{pickLocalized('Chargement…', 'Loading…')}</p>
      {isSignedIn && (
        <div className={styles.late}>
          <OutlinedButton
            danger
            icon={<IcRoundEmergency />}
            label={pickLocalized('Urgence', 'Emergency')}
            onPress={() => goTo('/emergency')}
          />
        </div>
      )}
    </main>
  );
}
