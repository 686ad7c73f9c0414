import { consultationErrorMessage } from '../../errors/consultation_error';
import { showMessageSnack } from '../../navigation/snack';
import { currentLanguage } from '../../text/language';
import { wordingIn } from '../../text/wording';

/** `showErrorSnack` for pages around consents, sharing, the care team and reports, whose refusals have texts of their own. */
export const showBackendErrorSnack = (failure: unknown): void =>
  showMessageSnack(wordingIn(currentLanguage(), consultationErrorMessage(failure)));
