import { useQuery } from '@tanstack/react-query';
import type { ReceiptDetailRow } from '../../../contract/payments';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { labelled, useWording, type Wording } from '../../core/text/wording';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { Card } from '../../core/ui/lists/card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { creditNotesProvider, noteFor, receiptDetailProvider } from './billing';
import styles from './receipt_view.module.css';

/** One receipt, as its owner shows it to somebody else. */
export function ReceiptView({ receiptId }: { receiptId: string }) {
  const pickLocalized = usePickLocalized();
  const receipt = useQuery(receiptDetailProvider(receiptId));
  return (
    <SimplePage title={pickLocalized('Reçu', 'Receipt')}>
      <AsyncContent of={receipt}>{(detail) => <Receipt {...detail} />}</AsyncContent>
    </SimplePage>
  );
}

const methods = new Map<string | null, Wording>([
  ['CASH', ['Espèces', 'Cash']],
  ['MOBILE_MONEY_MANUAL', ['Mobile money (encaissé par un agent)', 'Mobile money (collected by an agent)']],
  ['BANK_TRANSFER', ['Virement bancaire', 'Bank transfer']],
]);

const receiptMethodLabel = ({ method, provider }: Pick<ReceiptDetailRow, 'method' | 'provider'>): Wording =>
  methods.get(method) ?? (provider === 'TEST' ? ['Simulateur', 'Simulator'] : 'Mobile money');

/** What consists of spaces only counts as missing. */
const present = (value: string | null | undefined): string | null => (value?.trim() ? value : null);

function Receipt(receipt: ReceiptDetailRow) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const { company, issued_at, payee_name, provider, provider_reference } = receipt;
  const missing = pickLocalized('à compléter', 'to be completed');
  const address = present(company?.address);
  const { data: notes = [] } = useQuery(creditNotesProvider);
  const refund = noteFor(notes, receipt.receipt_number);
  return (
    <Card>
      <div className={styles.receipt}>
        <h2 className={styles.title}>{present(company?.legal_name) ?? '—'}</h2>
        <p>{labelled(pickLocalized, 'RCCM', present(company?.rccm) ?? missing)}</p>
        <p>{labelled(pickLocalized, 'Id. Nat.', present(company?.id_nat) ?? missing)}</p>
        <p>{labelled(pickLocalized, 'NIF', present(company?.nif) ?? missing)}</p>
        {address && <p>{address}</p>}
        <hr />
        <h2 className={styles.title}>
          {pickLocalized('Reçu n° ', 'Receipt no. ')}
          {receipt.receipt_number}
        </h2>
        <p>{format.dateTime(issued_at)}</p>
        <p className={styles.payer}>
          {pickLocalized('Payeur : ', 'Payer: ')}
          {receipt.payer_name}
        </p>
        <p>{pickLocalized(receipt.description_fr, receipt.description_en)}</p>
        {payee_name && (
          <p>
            {pickLocalized(
              `Payé au médecin : ${payee_name} (aucune commission Tuvela)`,
              `Paid to the doctor: ${payee_name} (no Tuvela commission)`,
            )}
          </p>
        )}
        <p className={styles.amount}>{format.minorAmount(receipt.amount_minor, receipt.currency)}</p>
        <p>
          {pickLocalized('Moyen de paiement : ', 'Payment method: ')}
          {text(receiptMethodLabel(receipt))}
        </p>
        {provider_reference && (
          <p>
            {pickLocalized('Référence : ', 'Reference: ')}
            {provider_reference}
          </p>
        )}
        {provider === 'TEST' && (
          <ErrorBanner
            message={pickLocalized(
              "SIMULATION : ce reçu provient du simulateur de paiement, aucun argent réel n'a été versé.",
              'SIMULATION: this receipt comes from the payment simulator; no real money was paid.',
            )}
          />
        )}
        {receipt.fiscal_invoice !== true && (
          <p className={styles.note}>
            {pickLocalized(
              "Reçu de paiement. Ne vaut pas facture fiscale tant que les mentions légales n'ont pas été validées.",
              'Payment receipt. Not a tax invoice until the legal mentions have been validated.',
            )}
          </p>
        )}
        {refund && (
          <ErrorBanner
            message={pickLocalized(
              `Ce montant vous a été remboursé le ${format.date(refund.issued_at)} (avoir n° ${refund.number}).`,
              `This amount was refunded to you on ${format.date(refund.issued_at)} (credit note no. ${refund.number}).`,
            )}
          />
        )}
      </div>
    </Card>
  );
}
