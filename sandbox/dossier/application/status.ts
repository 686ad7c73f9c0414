import type { VerificationStatus } from '../../../contract/dossier/verification';

/** Has been sent already: sending it once more, because an answer was lost, changes nothing. */
export const isInReview = (status: VerificationStatus): boolean =>
  ['DOCUMENTS_SUBMITTED', 'UNDER_REVIEW', 'VERIFIED'].includes(status);
