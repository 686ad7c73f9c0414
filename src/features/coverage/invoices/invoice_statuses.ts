import type { InvoiceLineRow, InvoiceStatus } from '../../../../contract/coverage/invoices';
import { vocabulary } from '../../../core/text/vocabulary';

export const { label: invoiceStatusLabel } = vocabulary<InvoiceStatus>(
  {
    DRAFT: ['Brouillon', 'Draft'],
    SUBMITTED: ['Transmise', 'Submitted'],
    UNDER_REVIEW: ['En vérification', 'Under review'],
    DOCUMENTS_REQUESTED: ['En attente de documents', 'Documents requested'],
    ACCEPTED: ['Acceptée', 'Accepted'],
    PARTIALLY_ACCEPTED: ['Partiellement acceptée', 'Partially accepted'],
    CONTESTED: ['Contestée', 'Contested'],
    REJECTED: ['Refusée', 'Rejected'],
    AWAITING_PAYMENT: ['En attente de paiement', 'Awaiting payment'],
    PARTIALLY_PAID: ['Partiellement payée', 'Partially paid'],
    PAID: ['Payée', 'Paid'],
    CLOSED: ['Clôturée', 'Closed'],
  },
  'CLOSED',
);

/** How the insurer has decided about one line. */
export const { label: lineStatusLabel } = vocabulary<InvoiceLineRow['line_status']>({
  PENDING: ['à décider', 'to decide'],
  ACCEPTED: ['acceptée', 'accepted'],
  PARTIALLY_ACCEPTED: ['acceptée en partie', 'accepted in part'],
  CONTESTED: ['contestée', 'contested'],
  REFUSED: ['refusée', 'refused'],
});
