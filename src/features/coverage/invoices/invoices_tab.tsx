import { useQuery } from '@tanstack/react-query';
import IcRoundReceiptLong from '~icons/ic/round-receipt-long';
import type { InvoiceRow } from '../../../../contract/coverage/invoices';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { invoiceStatusLabel } from './invoice_statuses';
import { invoicesProvider } from './invoices';

interface InvoicesTabProps {
  organisationId: string;
  /** It reviews and pays what facilities send; otherwise it is the facility. */
  isInsurer: boolean;
}

export function InvoicesTab({ organisationId, isInsurer }: InvoicesTabProps) {
  const pickLocalized = usePickLocalized();
  const invoices = useQuery(invoicesProvider(organisationId));
  return (
    <PageBody onRefresh={invoices.refetch} wide>
      <CoverageContent
        of={invoices}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune facture.', 'No invoice.')}
        emptyHint={
          isInsurer
            ? pickLocalized(
                "Les factures des établissements apparaissent ici dès qu'ils les transmettent.",
                'Invoices appear here once facilities submit them.',
              )
            : pickLocalized(
                "Vérifiez la carte d'un bénéficiaire, puis préparez sa facture.",
                "Check a member's card, then prepare the invoice.",
              )
        }
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((row) => (
              <InvoiceListRow
                key={row.id}
                invoice={row}
                organisationId={organisationId}
                isInsurer={isInsurer}
              />
            ))}
          </CardColumns>
        )}
      </CoverageContent>
    </PageBody>
  );
}

function InvoiceListRow({ invoice, organisationId, isInsurer }: InvoicesTabProps & { invoice: InvoiceRow }) {
  const { id, invoice_number, status, currency, beneficiary, total_insurer_minor } = invoice;
  const pickLocalized = usePickLocalized();
  const isOverdue = invoice.overdue === true;
  const facts = [
    invoiceStatusLabel(pickLocalized, status),
    beneficiary ?? '',
    `${pickLocalized('facturé', 'billed')} ${formatMinorFixed(invoice.total_billed_minor, currency)}`,
  ];
  if (total_insurer_minor != null)
    facts.push(`${pickLocalized('organisme', 'insurer')} ${formatMinorFixed(total_insurer_minor, currency)}`);
  if (isOverdue) facts.push(pickLocalized('ÉCHUE', 'OVERDUE'));
  return (
    <ListRow
      leading={<IcRoundReceiptLong />}
      tone={isOverdue ? 'red' : 'blue'}
      title={`${invoice_number} • ${isInsurer ? invoice.provider : invoice.insurer}`}
      subtitle={facts.join(' • ')}
      onPress={() => void push(`/coverage/invoices/${id}?org=${organisationId}&tab=invoices`)}
    />
  );
}
