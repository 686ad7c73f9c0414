import IcOutlineMarkEmailRead from '~icons/ic/outline-mark-email-read';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';

/** Whoever has opened a link of her own on somebody else's phone stands before that person's PIN. */
export function OpenedByAnother({ outcome }: { outcome: 'newPassword' | 'confirmed' }) {
  const pickLocalized = usePickLocalized();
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
