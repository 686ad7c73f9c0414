import { Suspense } from 'react';
import { mailLinkProvider } from '../../../core/account/mail_link';
import { lateView } from '../../../core/navigation/late_view';
import { heavyHaptic } from '../../../core/platform/haptics';
import { usePickLocalized } from '../../../core/text/language';
import { EmergencyCallButtons } from '../../../core/ui/buttons/emergency_call_buttons';
import { appLock } from './app_lock';
import { checkPin, pinsLeft, promptBiometricUnlock } from './lock_keeper';
import { PinPad, useTypedPin } from './pin_pad';
import styles from './unlock_panel.module.css';

/** Few come by a link, and everybody loads the lock. */
const OpenedByAnother = lateView(async () => (await import('../opened_by_another')).OpenedByAnother);

export function UnlockPanel() {
  const pickLocalized = usePickLocalized();
  const { outcome } = mailLinkProvider();
  const { biometricEnabled, biometricAvailable } = appLock();
  const hasFingerprint = biometricEnabled && biometricAvailable;

  const { pad, startAgain } = useTypedPin(async (pin) => {
    if (await checkPin(pin)) return;
    const left = pinsLeft();
    heavyHaptic();
    startAgain(
      pickLocalized(
        `Code incorrect. Encore ${left} essai(s) avant déconnexion.`,
        `Wrong code. ${left} attempt(s) left before sign-out.`,
      ),
    );
  });

  return (
    <PinPad
      {...pad}
      news={
        (outcome === 'newPassword' || outcome === 'confirmed') && (
          <Suspense>
            <OpenedByAnother outcome={outcome} />
          </Suspense>
        )
      }
      title={pickLocalized('Tuvela est verrouillé', 'Tuvela is locked')}
      subtitle={
        hasFingerprint
          ? pickLocalized(
              "Touchez le capteur d'empreinte ou tapez votre code PIN.",
              'Touch the fingerprint sensor or type your PIN.',
            )
          : pickLocalized('Tapez votre code PIN.', 'Type your PIN.')
      }
      onFingerprint={hasFingerprint ? promptBiometricUnlock : undefined}
    >
      {/* Whoever has fallen may lie beside somebody who doesn't know her PIN. */}
      <EmergencyCallButtons sayWhatFor />
      <p className={styles.forgotten}>
        {pickLocalized(
          'Code oublié ? Après cinq codes faux, connectez-vous avec votre mot de passe et choisissez un autre code.',
          'Forgotten your PIN? After five wrong ones, sign in with your password and choose another.',
        )}
      </p>
    </PinPad>
  );
}
