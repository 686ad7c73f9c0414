import { expect, test } from 'vitest';
import type { InvoiceLineRow, WrittenInvoiceLine } from '../../../../contract/coverage/invoices';
import { typedLinesOf } from './invoice_drafts';

const line = (label: string, service_date: string) =>
  ({
    service_category: 'LAB',
    service_date,
    label,
    code: 'NFS',
    quantity: 2,
    unit_price_minor: 1255,
  }) as const satisfies WrittenInvoiceLine;

const written = [line('Numération', '2027-01-02'), line('Glycémie', '2027-01-04')];
const lines = written.map((each) => each as unknown as InvoiceLineRow);
const twoDays = { lines, service_from: '2027-01-02', service_to: '2027-01-04' };
const days = (typed: object) => Object.values(typed).map(({ service_date }) => service_date);

test.each([
  ['written here', twoDays, written, ['2027-01-02', '2027-01-04']],
  ['written elsewhere', twoDays, null, [null, null]],
  [
    'written again elsewhere',
    twoDays,
    [written[0] ?? line('', ''), line('Urée', '2027-01-03')],
    [null, null],
  ],
  ['of one day', { ...twoDays, service_to: '2027-01-02' }, null, ['2027-01-02', '2027-01-02']],
])('a draft %s knows the days that are sure', (_draft, invoice, kept, known) => {
  const typed = typedLinesOf(invoice, kept);
  expect(days(typed)).toEqual(known);
  expect(typed).toMatchObject({ 1: { label: 'Numération', quantity: '2', unit_price: '12.55' } });
});
