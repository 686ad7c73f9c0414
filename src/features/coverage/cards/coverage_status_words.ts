import type { ComplaintStatus } from '../../../../contract/coverage/my_coverage';
import { vocabulary } from '../../../core/text/vocabulary';

/** Of dependants and approvals. */
export const { label: careStatusLabel } = vocabulary({
  ACTIVE: ['Active', 'Active'],
  PENDING: ['En attente', 'Pending'],
  APPROVED: ['Accordée', 'Approved'],
  REJECTED: ['Refusée', 'Rejected'],
  EXPIRED: ['Expirée', 'Expired'],
});

export const { label: complaintStatusLabel } = vocabulary<ComplaintStatus>({
  OPEN: ['Envoyée', 'Sent'],
  IN_PROGRESS: ['En cours', 'In progress'],
  ANSWERED: ['Répondue', 'Answered'],
  CLOSED: ['Close', 'Closed'],
});
