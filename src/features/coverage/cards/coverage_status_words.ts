import { vocabulary } from '../../../core/text/vocabulary';

/** Of dependants, approvals and what facilities have charged. */
export const { label: careStatusLabel } = vocabulary({
  ACTIVE: ['Active', 'Active'],
  PENDING: ['En attente', 'Pending'],
  APPROVED: ['Accordée', 'Approved'],
  REJECTED: ['Refusée', 'Rejected'],
  EXPIRED: ['Expirée', 'Expired'],
  SUBMITTED: ['Transmise', 'Submitted'],
  UNDER_REVIEW: ['En vérification', 'Under review'],
  ACCEPTED: ['Acceptée', 'Accepted'],
  AWAITING_PAYMENT: ['En attente de paiement', 'Awaiting payment'],
  PAID: ['Payée', 'Paid'],
});

export const { label: complaintStatusLabel } = vocabulary({
  OPEN: ['Envoyée', 'Sent'],
  IN_PROGRESS: ['En cours', 'In progress'],
  ANSWERED: ['Répondue', 'Answered'],
  CLOSED: ['Close', 'Closed'],
});
