import type { SignOutNotice } from '../../core/account/session';
import { firstSentences } from '../../core/errors/first_words';
import { pickLocalized } from '../../core/text/language';

/** Tells somebody who was signed out why; the page that shows it follows the language. */
export function signOutNoticeText(notice: SignOutNotice): string | null {
  switch (notice) {
    case 'none':
      return null;
    case 'endedElsewhere':
      return pickLocalized(
        'Votre session a été fermée car votre compte a été ouvert sur un autre appareil.',
        'Your session was closed because your account was opened on another device.',
      );
    case 'deviceRevoked':
      return pickLocalized(
        "Cet appareil a été retiré de votre compte. Contactez le support si ce n'est pas vous.",
        "This device was removed from your account. Contact support if this wasn't you.",
      );
    case 'accountNotActive':
      return pickLocalized(...firstSentences.accountNotActive);
    case 'lockLost':
      return pickLocalized(
        'Ce téléphone a manqué de place et votre code PIN a été effacé. Connectez-vous avec votre mot de passe, puis choisissez un nouveau code.',
        'This phone ran short of space and your PIN was deleted. Sign in with your password, then choose a new one.',
      );
  }
}
