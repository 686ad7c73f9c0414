import type { VerificationStatus } from '../../account/provider_tables';

/** The applicant can still change what is checked, and send it. */
export const isOpenForChanges = (status: VerificationStatus): boolean =>
  ['PENDING', 'CORRECTIONS_REQUIRED', 'REJECTED', 'EXPIRED'].includes(status);

/** Has been sent already: sending it once more, because an answer was lost, changes nothing. */
export const isInReview = (status: VerificationStatus): boolean =>
  ['DOCUMENTS_SUBMITTED', 'UNDER_REVIEW', 'VERIFIED'].includes(status);
