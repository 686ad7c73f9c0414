import { refusalSentences } from '../../core/errors/refusal';
import type { PickLocalized } from '../../core/text/language';
import { wordingText } from '../../core/text/wording';

/** What went wrong with a number or its code. */
const sentences = refusalSentences(
  {
    SMS_NOT_CONFIGURED: [
      "La vérification par SMS n'est pas encore active : aucun fournisseur SMS n'est en service. Réessayez plus tard.",
      'SMS verification is not active yet: no SMS provider is in service. Try again later.',
    ],
    PHONE_ALREADY_IN_USE: [
      "Ce numéro est déjà vérifié sur un autre compte Tuvela. Si c'est le vôtre, demandez la récupération de ce compte.",
      'This number is already verified on another Tuvela account. If it is yours, ask to recover that account.',
    ],
    TOO_MANY_REQUESTS: [
      'Trop de demandes : réessayez dans une heure.',
      'Too many requests: try again in an hour.',
    ],
    RETRY_LATER: [
      'Patientez une minute avant de demander un nouveau code.',
      'Wait one minute before asking for a new code.',
    ],
    PHONE_INVALID: ['Numéro invalide : 9 chiffres après +243.', 'Invalid number: 9 digits after +243.'],
    CODE_INVALID_OR_EXPIRED: [
      'Code expiré ou déjà utilisé : demandez-en un nouveau.',
      'Code expired or already used: ask for a new one.',
    ],
    TOO_MANY_ATTEMPTS: [
      "Trop d'essais : demandez un nouveau code.",
      'Too many attempts: ask for a new code.',
    ],
  },
  () => ['Opération impossible pour le moment.', 'Not possible right now.'],
);

export const phoneFailureMessage = (pickLocalized: PickLocalized, failure: unknown): string =>
  wordingText(pickLocalized, sentences(failure));
