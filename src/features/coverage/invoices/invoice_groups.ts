import type { InvoiceRow, InvoiceStatus } from '../../../../contract/coverage/invoices';
import type { Wording } from '../../../core/text/wording';

type Group = 'pay' | 'review' | 'answer' | 'submit' | 'finished';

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

/** What the insurer contests, the facility has to explain before it is decided again. */
export const facilitysGroupOf = (status: InvoiceStatus): Group =>
  status === 'CONTESTED' ? 'answer' : groupOf(status);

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
  ['answer', ["À expliquer à l'organisme", 'To explain to the insurer']],
  ['pay', ['Paiement attendu', 'Payment expected']],
  ['review', ["Chez l'organisme", 'With the insurer']],
];

export const isOverdue = ({ overdue }: InvoiceRow): boolean => overdue === true;
