import type { EnrolmentStage } from '../../../contract/coverage/memberships';
import { vocabulary } from '../../core/text/vocabulary';

/** How far an organisation has got with an application, and what became of the membership. */
export const enrolmentStages = vocabulary<EnrolmentStage>({
  NEW: ['Nouvelle demande', 'New'],
  IN_REVIEW: ["En cours d'examen", 'Under review'],
  DOCUMENTS_REQUESTED: ['Pièces demandées', 'Documents requested'],
  ACCEPTED: ['Acceptée', 'Accepted'],
  REFUSED: ['Refusée', 'Refused'],
  AWAITING_PAYMENT: ['En attente de paiement', 'Awaiting payment'],
  ACTIVE: 'Active',
  SUSPENDED: ['Suspendue', 'Suspended'],
  EXPIRED: ['Expirée', 'Expired'],
  TO_RENEW: ['À renouveler', 'To renew'],
});
