import { useQuery } from '@tanstack/react-query';
import { useRef } from 'react';
import IcRoundReceiptLong from '~icons/ic/round-receipt-long';
import type { InvoiceRow } from '../../../../contract/coverage/invoices';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { useFormat } from '../../../core/text/use_format';
import { useIsNear } from '../../../core/ui/facts/use_is_near';
import { ListRow } from '../../../core/ui/lists/list_row';
import { groupOf, isDecided, isOverdue } from './invoice_groups';
import { invoiceStatuses } from './invoice_statuses';
import { invoiceProvider } from './invoices';

interface InvoiceListRowProps {
  invoice: InvoiceRow;
  organisationId: string;
  isInsurer: boolean;
}

/** An invoice with what the insurer owes first. The list doesn't know what is paid already: that is read in sight. */
export function InvoiceListRow({ invoice, organisationId, isInsurer }: InvoiceListRowProps) {
  const { id, status, currency, beneficiary, total_billed_minor, total_insurer_minor } = invoice;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const place = useRef<HTMLElement>(null);
  const isNear = useIsNear(place);
  const isToPay = groupOf(status) === 'pay';
  const { data: known } = useQuery({
    ...invoiceProvider({ invoiceId: id, organisationId }),
    enabled: isNear && isToPay,
    refetchInterval: false,
  });
  // Once an invoice has been opened it is known also before anything is due.
  const detail = isToPay ? known : undefined;
  const rest = detail && formatMinorFixed(detail.remaining_minor, currency);
  const day = detail?.due_on && format.date(detail.due_on);
  // Before that only some of its lines are counted.
  const owed =
    total_insurer_minor !== null &&
    isDecided(status) &&
    `${pickLocalized('organisme', 'insurer')} ${formatMinorFixed(total_insurer_minor, currency)}`;
  const due =
    rest &&
    [
      pickLocalized(`reste dû ${rest}`, `${rest} still due`),
      day &&
        (isOverdue(invoice)
          ? pickLocalized(`depuis le ${day}`, `since ${day}`)
          : pickLocalized(`avant le ${day}`, `by ${day}`)),
    ]
      .filter(Boolean)
      .join(' ');
  const facts = [
    isOverdue(invoice) && pickLocalized('ÉCHUE', 'OVERDUE'),
    invoiceStatuses.label(pickLocalized, status),
    beneficiary,
    `${pickLocalized('facturé', 'billed')} ${formatMinorFixed(total_billed_minor, currency)}`,
    due && owed,
  ];
  return (
    <ListRow
      leading={<IcRoundReceiptLong />}
      tone={isOverdue(invoice) ? 'red' : 'blue'}
      title={`${invoice.invoice_number} • ${isInsurer ? invoice.provider : invoice.insurer}`}
      subtitle={
        <>
          <strong ref={place}>{due || owed}</strong>
          {(due || owed) && '\n'}
          {facts.filter(Boolean).join(' • ')}
        </>
      }
      onPress={() => void push(`/coverage/invoices/${id}?org=${organisationId}&tab=invoices`)}
    />
  );
}
