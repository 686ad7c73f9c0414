import type { ComplaintStatus } from '../../../../contract/coverage/my_coverage';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { invoiceStatusLabel } from '../invoices/invoice_statuses';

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

const insurersPart = vocabulary({
  DOCUMENTS_REQUESTED: [
    "L'organisme attend des documents de l'établissement",
    'The insurer is waiting for documents from the facility',
  ],
  AWAITING_PAYMENT: ["L'organisme n'a pas encore payé sa part", "The insurer hasn't paid its share yet"],
  PARTIALLY_PAID: ["L'organisme a payé une partie de sa part", 'The insurer has paid some of its share'],
  PAID: ["L'organisme a payé sa part", 'The insurer has paid its share'],
  // It may have been sent twice, or with a mistake.
  REJECTED: [
    "Refusée par l'organisme : demandez à l'établissement ce que vous devez",
    'Refused by the insurer: ask the facility what you owe',
  ],
});

/** What an invoice between her insurer and a facility means to a member: "paid" beside her own share would say that it was. */
export const careInvoiceLabel = (pickLocalized: PickLocalized, status: string): string =>
  (insurersPart.has(status) ? insurersPart.label : invoiceStatusLabel)(pickLocalized, status);
