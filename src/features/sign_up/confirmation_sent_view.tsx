import { useEffect } from 'react';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlineMarkEmailUnread from '~icons/ic/outline-mark-email-unread';
import IcOutlineShield from '~icons/ic/outline-shield';
import { SessionNotifier } from '../../core/account/session_notifier';
import { readStoredSession } from '../../core/backend/stored_session';
import { useBackGuard } from '../../core/navigation/page_context';
import { useLateHeading } from '../../core/navigation/page_focus';
import { goTo } from '../../core/navigation/page_stack';
import { onResume } from '../../core/platform/app_lifecycle';
import { usePickLocalized } from '../../core/text/language';
import { BrandLogoMark } from '../../core/ui/brand/brand_logo_mark';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { ForgottenPasswordButton } from '../access/password/forgotten_password_button';
import { ResendConfirmation } from '../access/resend_confirmation';
import styles from './confirmation_sent_view.module.css';
import type { SentMail } from './sign_up';

interface ConfirmationSentViewProps extends SentMail {
  /** For who sees only now that the address is wrong. */
  onCorrect: () => void;
}

/** The account is there; it opens once the address is confirmed. */
export function ConfirmationSentView({ address, keepsFirstPassword, onCorrect }: ConfirmationSentViewProps) {
  const pickLocalized = usePickLocalized();
  const message = useLateHeading();
  const signIn = () => goTo('/sign-in', address);

  // Below lies the form. Sent again, it would change nothing.
  useBackGuard(() => {
    signIn();
    return true;
  });

  // The link opens a page of its own, which signs this whole browser in.
  useEffect(
    () =>
      onResume(() => {
        if (readStoredSession()) void SessionNotifier.start();
      }),
    [],
  );

  return (
    <main className={styles.page}>
      <div className={styles.content}>
        <BrandLogoMark size={90} />
        <IcOutlineMarkEmailUnread className={styles.mail} aria-hidden="true" />
        <h1 ref={message} className={styles.message} tabIndex={-1}>
          {pickLocalized(
            "Nous vous avons envoyé un e-mail. Ouvrez le lien qu'il contient pour confirmer votre adresse, puis connectez-vous.",
            'We sent you an email. Open the link inside to confirm your address, then sign in.',
          )}
        </h1>
        <p className={styles.address}>{address}</p>
        {keepsFirstPassword && (
          <InfoNote icon={<IcOutlineLock />} tone="orange">
            {pickLocalized(
              "Vous aviez déjà demandé un compte avec cette adresse : c'est le premier mot de passe qui compte, pas celui que vous venez de choisir. Si vous ne le connaissez pas, choisissez-en un autre.",
              "You had already asked for an account with this address: the first password counts, not the one you have just chosen. If you don't know it, choose another one.",
            )}
            <ForgottenPasswordButton email={() => address} />
          </InfoNote>
        )}
        <InfoNote icon={<IcOutlineShield />} tone="blue">
          {pickLocalized(
            'Vos informations sont gardées chiffrées sur ce téléphone : elles seront reprises à votre première connexion.',
            'Your details are kept encrypted on this phone and will be used at your first sign-in.',
          )}
        </InfoNote>
        <PrimaryButton label={pickLocalized('Se connecter', 'Sign in')} onPress={signIn} />
        <ResendConfirmation email={address} />
        <TextButton label={pickLocalized("Corriger l'adresse", 'Correct the address')} onPress={onCorrect} />
      </div>
    </main>
  );
}
