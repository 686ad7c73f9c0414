import IcOutlineMarkEmailRead from '~icons/ic/outline-mark-email-read';
import IcRoundPhone from '~icons/ic/round-phone';
import { mailLinkProvider } from '../../../core/account/mail_link';
import { callAddress, inOneLine, knownEmergencyNumbers } from '../../../core/platform/emergency_numbers';
import { heavyHaptic } from '../../../core/platform/haptics';
import { usePickLocalized } from '../../../core/text/language';
import { LinkButton } from '../../../core/ui/buttons/link_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { appLock } from './app_lock';
import { checkPin, pinsLeft, promptBiometricUnlock } from './lock_keeper';
import { PinPad, useTypedPin } from './pin_pad';
import styles from './unlock_panel.module.css';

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
        `Code incorrect. Encore ${left} essai(s) avant déconnexion.`,
        `Wrong code. ${left} attempt(s) left before sign-out.`,
      ),
    );
  });

  return (
    <PinPad
      {...pad}
      news={<OpenedByAnother />}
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
      <p className={styles.forgotten}>
        {pickLocalized(
          'Code oublié ? Après cinq codes faux, connectez-vous avec votre mot de passe et choisissez un autre code.',
          'Forgotten your PIN? After five wrong ones, sign in with your password and choose another.',
        )}
      </p>
    </PinPad>
  );
}

/** Whoever has opened a link of her own on somebody else's phone stands before that person's PIN. */
function OpenedByAnother() {
  const pickLocalized = usePickLocalized();
  const { outcome } = mailLinkProvider();
  if (outcome !== 'newPassword' && outcome !== 'confirmed') return null;
  return (
    <InfoNote icon={<IcOutlineMarkEmailRead />} tone="teal">
      {outcome === 'newPassword'
        ? pickLocalized('Votre nouveau mot de passe est enregistré.', 'Your new password is saved.')
        : pickLocalized('Votre adresse e-mail est confirmée.', 'Your email address is confirmed.')}{' '}
      {pickLocalized(
        "Mais ce téléphone est ouvert avec le compte d'une autre personne, et ce code PIN est le sien : connectez-vous sur votre téléphone.",
        "But this phone is open with somebody else's account, and this PIN is theirs: sign in on your own phone.",
      )}
    </InfoNote>
  );
}
