import { useQuery } from '@tanstack/react-query';
import IcRoundReceiptLong from '~icons/ic/round-receipt-long';
import type { InvoiceRow } from '../../../../contract/coverage/invoices';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { ListRow } from '../../../core/ui/lists/list_row';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { InvoiceDetailPage } from './invoice_detail_page';
import { invoiceStatuses } from './invoice_statuses';
import { invoicesProvider } from './invoices';

interface InvoicesTabProps {
  organisationId: string;
  /** It reviews and pays what facilities send; otherwise it is the facility. */
  isInsurer: boolean;
}

export function InvoicesTab({ organisationId, isInsurer }: InvoicesTabProps) {
  const pickLocalized = usePickLocalized();
  const invoices = useQuery(invoicesProvider(organisationId));
  const subtitleOf = ({ status, beneficiary, currency, overdue, ...totals }: InvoiceRow) =>
    [
      invoiceStatuses.label(pickLocalized, status),
      beneficiary ?? '',
      `${pickLocalized('facturé', 'billed')} ${formatMinorFixed(totals.total_billed_minor, currency)}`,
      totals.total_insurer_minor !== null &&
        `${pickLocalized('organisme', 'insurer')} ${formatMinorFixed(totals.total_insurer_minor, currency)}`,
      overdue === true && pickLocalized('ÉCHUE', 'OVERDUE'),
    ]
      .filter((part) => part !== false)
      .join(' • ');
  return (
    <PageBody onRefresh={invoices.refetch}>
      <CoverageContent
        of={invoices}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune facture.', 'No invoice.')}
      >
        {(rows) =>
          rows.map((row) => (
            <ListRow
              key={row.id}
              leading={<IcRoundReceiptLong />}
              tone={row.overdue === true ? 'red' : 'blue'}
              title={`${row.invoice_number} • ${isInsurer ? row.provider : row.insurer}`}
              subtitle={subtitleOf(row)}
              onPress={() =>
                void pushView(
                  <InvoiceDetailPage
                    invoiceId={row.id}
                    organisationId={organisationId}
                    isInsurer={isInsurer}
                  />,
                )
              }
            />
          ))
        }
      </CoverageContent>
    </PageBody>
  );
}
