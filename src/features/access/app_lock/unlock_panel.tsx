import IcRoundPhone from '~icons/ic/round-phone';
import { callAddress, inOneLine, knownEmergencyNumbers } from '../../../core/platform/emergency_numbers';
import { heavyHaptic } from '../../../core/platform/haptics';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { LinkButton } from '../../../core/ui/buttons/link_button';
import { appLock } from './app_lock';
import { checkPin, pinsLeft, promptBiometricUnlock } from './lock_keeper';
import { PinPad, useTypedPin } from './pin_pad';

export function UnlockPanel() {
  const pickLocalized = usePickLocalized();
  const { biometricEnabled, biometricAvailable } = appLock();
  const hasFingerprint = biometricEnabled && biometricAvailable;

  const { pad, startAgain } = useTypedPin(async (pin) => {
    if (await checkPin(pin)) return;
    const left = pinsLeft();
    heavyHaptic();
    startAgain(
      pickLocalized(
        `Code incorrect. Encore ${countedInFrench(left, 'essai')} avant déconnexion.`,
        `Wrong code. ${countedInEnglish(left, 'attempt')} left before sign-out.`,
      ),
    );
  });

  return (
    <PinPad
      {...pad}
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
      {knownEmergencyNumbers().map((number) => (
        <LinkButton
          key={number}
          icon={<IcRoundPhone />}
          label={pickLocalized(
            `Urgence : appeler le ${inOneLine(number)}`,
            `Emergency: call ${inOneLine(number)}`,
          )}
          href={callAddress(number)}
        />
      ))}
    </PinPad>
  );
}
