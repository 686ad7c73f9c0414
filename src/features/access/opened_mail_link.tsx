import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlineMarkEmailRead from '~icons/ic/outline-mark-email-read';
import IcOutlineMarkEmailUnread from '~icons/ic/outline-mark-email-unread';
import type { MailLinkOutcome } from '../../core/account/mail_link';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';

/** What a link from a mail has changed, and what comes next. */
export function OpenedMailLink({ outcome }: { outcome: MailLinkOutcome }) {
  const pickLocalized = usePickLocalized();
  if (outcome === 'confirmed') {
    return (
      <InfoNote icon={<IcOutlineMarkEmailRead />} tone="teal">
        {pickLocalized(
          "Votre adresse e-mail est confirmée. Connectez-vous, si possible là où vous avez rempli votre inscription : vous n'aurez rien à retaper.",
          "Your email address is confirmed. Sign in, if possible where you filled in your sign-up: you won't have to type anything again.",
        )}
      </InfoNote>
    );
  }
  if (outcome === 'halfConfirmed') {
    return (
      <InfoNote icon={<IcOutlineMarkEmailUnread />} tone="teal">
        {pickLocalized(
          'Ouvrez aussi le lien envoyé à votre autre adresse.',
          'Also open the link sent to your other address.',
        )}
      </InfoNote>
    );
  }
  if (outcome === 'refused') {
    return (
      <InfoNote icon={<IcOutlineMarkEmailUnread />} tone="orange">
        {pickLocalized(
          "Ce lien a expiré ou a déjà servi. Connectez-vous : si votre adresse n'est pas encore confirmée, vous pourrez demander un nouvel e-mail.",
          'This link has expired or has already been used. Sign in: if your address is not confirmed yet, you can ask for a new email.',
        )}
      </InfoNote>
    );
  }
  if (outcome === 'newPassword') {
    return (
      <InfoNote icon={<IcOutlineLock />} tone="teal">
        {pickLocalized(
          'Votre nouveau mot de passe est enregistré. Connectez-vous avec ce mot de passe.',
          'Your new password is saved. Sign in with this password.',
        )}
      </InfoNote>
    );
  }
  return null;
}
