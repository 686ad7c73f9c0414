import type { IdentityStatus } from '../../../core/account/onboarding';
import type { PickLocalized } from '../../../core/text/language';
import { type Wording, wordingText } from '../../../core/text/wording';

const explanations: Record<IdentityStatus, Wording> = {
  notSubmitted: [
    "Pour utiliser Tuvela, ajoutez une pièce d'identité officielle. La carte nationale d'identité est la pièce prioritaire. Votre pièce sera examinée par notre équipe.",
    'To use Tuvela, add an official identity document. The national ID card is the preferred document. Our team will review it.',
  ],
  submitted: [
    "Votre pièce est en cours d'examen par notre équipe. Vous serez informé du résultat.",
    'Your document is being reviewed by our team. You will be informed of the result.',
  ],
  verified: [
    'Votre identité a été vérifiée. Toutes les fonctions ordinaires de Tuvela vous sont ouvertes.',
    'Your identity has been verified. All standard Tuvela features are open to you.',
  ],
  toConfirm: [
    "Votre pièce a été acceptée après un contrôle renforcé, mais votre identité reste à confirmer. Ajoutez votre carte nationale d'identité dès qu'elle est disponible.",
    'Your document was accepted after an enhanced check, but your identity still needs to be confirmed. Add your national ID card as soon as it is available.',
  ],
  correctionsRequired: [
    'Votre pièce doit être corrigée (photo illisible, informations incomplètes…). Déposez-la de nouveau.',
    'Your document needs correcting (unreadable photo, missing details…). Please submit it again.',
  ],
  expired: [
    "Votre pièce d'identité a expiré. Ajoutez une pièce en cours de validité.",
    'Your identity document has expired. Please add a valid document.',
  ],
  suspended: [
    "Votre compte est suspendu à la suite d'un contrôle. Contactez le support Tuvela pour faire valoir vos droits.",
    'Your account has been suspended following a check. Contact Tuvela support to exercise your rights.',
  ],
  rejected: [
    'Votre pièce a été refusée. Vous pouvez déposer une autre pièce officielle ou contester la décision.',
    'Your document was rejected. You can submit another official document or appeal the decision.',
  ],
};

/** What the state of the check means for the person, and what she can do. */
export const identityStatusExplanation = (pickLocalized: PickLocalized, status: IdentityStatus): string =>
  wordingText(pickLocalized, explanations[status]);

/** The states in which a document has to be added before anything else happens. */
const awaitingDocument: readonly IdentityStatus[] = [
  'notSubmitted',
  'correctionsRequired',
  'rejected',
  'expired',
];

export const isAwaitingDocument = (status: IdentityStatus): boolean => awaitingDocument.includes(status);
