/** How far the operator's team has got with an application. */
export type VerificationStatus =
  | 'PENDING'
  | 'DOCUMENTS_SUBMITTED'
  | 'UNDER_REVIEW'
  | 'CORRECTIONS_REQUIRED'
  | 'VERIFIED'
  | 'REJECTED'
  | 'SUSPENDED'
  | 'REVOKED'
  | 'EXPIRED';

/** Until it has been sent, and when it comes back, the applicant can change what is checked and send it. */
export const isOpenForChanges = (status: string | null): boolean =>
  [null, 'PENDING', 'REJECTED', 'CORRECTIONS_REQUIRED', 'EXPIRED'].includes(status);
