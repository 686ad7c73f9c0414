import type { SignOutNotice } from '../../core/account/session';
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
      return pickLocalized(
        "Votre compte n'est pas actif. Contactez le support Tuvela.",
        'Your account is not active. Please contact Tuvela support.',
      );
  }
}
