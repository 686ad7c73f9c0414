import type { VerificationStatus } from '../../../../contract/dossier/verification';
import type { PickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';
import { vocabulary } from '../../../core/text/vocabulary';

const statuses = vocabulary<VerificationStatus>({
  PENDING: ['Brouillon — à compléter', 'Draft — to be completed', 'grey'],
  DOCUMENTS_SUBMITTED: ['Envoyé — en attente de vérification', 'Sent — awaiting verification', 'blue'],
  UNDER_REVIEW: ['En cours de vérification', 'Under review', 'blue'],
  CORRECTIONS_REQUIRED: ['Corrections demandées', 'Corrections requested', 'orange'],
  VERIFIED: ['Validé', 'Approved', 'teal'],
  REJECTED: ['Refusé', 'Rejected', 'red'],
  SUSPENDED: ['Suspendu', 'Suspended', 'red'],
  REVOKED: ['REVOKED', 'REVOKED', 'red'],
  EXPIRED: ['EXPIRED', 'EXPIRED', 'grey'],
});

/** An application that hasn't been begun is a draft too. */
export const verificationStatusLabel = (pickLocalized: PickLocalized, status: string | null): string =>
  statuses.label(pickLocalized, status ?? 'PENDING');

export const verificationStatusColor = (status: string | null): Tone => statuses.tone(status);
