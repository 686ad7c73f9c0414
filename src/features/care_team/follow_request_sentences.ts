import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { refusalSentences } from '../../core/errors/refusal';

/** Why a doctor couldn't be asked to follow somebody. */
export const explainFollowRequest = refusalSentences(
  {
    ALREADY_EXISTS: [
      'Une demande attend déjà la réponse de ce médecin.',
      "A request is already awaiting this doctor's answer.",
    ],
    ALREADY_LINKED: [
      "Ce médecin est déjà dans l'équipe de soins : écrivez-lui.",
      'This doctor is already in the care team: write to them.',
    ],
  },
  consultationErrorMessage,
);
