import { useState } from 'react';
import IcRoundFingerprint from '~icons/ic/round-fingerprint';
import { usePickLocalized } from '../../../core/text/language';
import { SwitchRow } from '../../../core/ui/fields/switch_row';
import { appLock } from './app_lock';
import { savePin } from './lock_keeper';
import { PinPad, useTypedPin } from './pin_pad';
import styles from './pin_setup_panel.module.css';

/** Lets a person choose her PIN; typed twice, so that a slip doesn't lock her out. */
export function PinSetupPanel() {
  const pickLocalized = usePickLocalized();
  const { biometricAvailable } = appLock();
  const [isFingerprintWanted, setFingerprintWanted] = useState(biometricAvailable);
  const [firstPin, setFirstPin] = useState<string | null>(null);

  const { pad, startAgain } = useTypedPin((pin) => {
    if (pin === firstPin) {
      void savePin(pin, isFingerprintWanted);
    } else if (firstPin == null) {
      setFirstPin(pin);
      startAgain();
    } else {
      setFirstPin(null);
      startAgain(
        pickLocalized('Les deux codes sont différents : recommencez.', 'The two codes differ: try again.'),
      );
    }
  });

  return (
    <PinPad
      {...pad}
      title={
        firstPin == null
          ? pickLocalized('Protégez votre application', 'Protect your app')
          : pickLocalized('Confirmez votre code', 'Confirm your code')
      }
      subtitle={
        firstPin == null
          ? biometricAvailable
            ? pickLocalized(
                'Choisissez un code PIN à 6 chiffres. À chaque ouverture, votre empreinte ou ce code suffira : plus besoin de vous reconnecter.',
                'Choose a 6-digit PIN. Each time you open the app, your fingerprint or this code is enough: no need to sign in again.',
              )
            : pickLocalized(
                'Choisissez un code PIN à 6 chiffres. À chaque ouverture, ce code suffira : plus besoin de vous reconnecter.',
                'Choose a 6-digit PIN. Each time you open the app, this code is enough: no need to sign in again.',
              )
          : pickLocalized('Tapez le même code une seconde fois.', 'Type the same code again.')
      }
    >
      {biometricAvailable && (
        <div className={styles.fingerprint}>
          <SwitchRow
            label={
              <span className={styles.label}>
                <IcRoundFingerprint aria-hidden="true" />
                {pickLocalized('Déverrouiller aussi avec mon empreinte', 'Also unlock with my fingerprint')}
              </span>
            }
            description={pickLocalized(
              "Votre téléphone peut aussi accepter votre visage ou le code de son écran. Désactivez ceci si quelqu'un d'autre connaît ce code.",
              'Your phone may also accept your face or its screen code. Turn this off if somebody else knows that code.',
            )}
            checked={isFingerprintWanted}
            onChange={setFingerprintWanted}
          />
        </div>
      )}
    </PinPad>
  );
}
