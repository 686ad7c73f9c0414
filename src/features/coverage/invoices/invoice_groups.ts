import type { InvoiceRow, InvoiceStatus } from '../../../../contract/coverage/invoices';
import type { Wording } from '../../../core/text/wording';

type Group = 'pay' | 'review' | 'submit' | 'finished';

const groups: Partial<Record<InvoiceStatus, Group>> = {
  AWAITING_PAYMENT: 'pay',
  PARTIALLY_PAID: 'pay',
  SUBMITTED: 'review',
  UNDER_REVIEW: 'review',
  CONTESTED: 'review',
  ACCEPTED: 'review',
  PARTIALLY_ACCEPTED: 'review',
  DRAFT: 'submit',
  DOCUMENTS_REQUESTED: 'submit',
};

/** With whom the next step lies. */
export const groupOf = (status: InvoiceStatus): Group => groups[status] ?? 'finished';

/** Before that nobody owes anything, and nobody knows that it will be nothing. */
export const isDecided = (status: InvoiceStatus): boolean =>
  groupOf(status) === 'pay' || groupOf(status) === 'finished';

/** What somebody has to do herself comes first, then what she waits for. */
export const insurersGroups: [Group, Wording][] = [
  ['pay', ['À payer', 'To pay']],
  ['review', ['À contrôler', 'To review']],
  ['submit', ["Chez l'établissement", 'With the facility']],
];
export const providersGroups: [Group, Wording][] = [
  ['submit', ['À transmettre', 'To submit']],
  ['pay', ['Paiement attendu', 'Payment expected']],
  ['review', ["Chez l'organisme", 'With the insurer']],
];

export const isOverdue = ({ overdue }: InvoiceRow): boolean => overdue === true;
