import { useQuery } from '@tanstack/react-query';
import IcRoundAccountBalanceWallet from '~icons/ic/round-account-balance-wallet';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundOutbox from '~icons/ic/round-outbox';
import IcRoundPayments from '~icons/ic/round-payments';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { MoneyMovementRow, PayeeDocumentRow, PayeeDossierRow } from '../../../../contract/payments';
import { push } from '../../../core/navigation/page_stack';
import { breakable } from '../../../core/text/breakable';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { labelled, useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { TonedText } from '../../../core/ui/facts/toned_text';
import { ListRow, type ListRowProps } from '../../../core/ui/lists/list_row';
import { SectionOfRows } from '../../../core/ui/lists/row_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import styles from './payee_dossier_page.module.css';
import { payeeFinancialsProvider, totalReceived } from './payee_financials';
import {
  isRefused,
  payeeDocumentLabel,
  payeeDocumentStatusLabel,
  payeeDossierStatusLabel,
  payeeRequestStatusLabel,
  paymentMovementStatusLabel,
} from './payee_words';
import { SendDocumentButton } from './send_document';

const mostPayments = 50;

/** How far Kelapo has got with whoever is to be paid, and what she was paid. */
export function PayeeDossierPage() {
  const pickLocalized = usePickLocalized();
  const financials = useQuery(payeeFinancialsProvider);
  return (
    <SimplePage
      title={pickLocalized('Mes paiements et mon dossier Kelapo', 'My payments and Kelapo dossier')}
      onRefresh={financials.refetch}
      wide
    >
      <AsyncContent of={financials}>
        {(answer) => {
          const { beneficiaries, payments, payouts } = answer;
          const total = totalReceived(answer);
          return (
            <>
              {!beneficiaries?.length && (
                <InfoNote icon={<IcRoundVerifiedUser />} tone="blue">
                  {pickLocalized(
                    "Aucun dossier de paiement pour le moment. Il est créé automatiquement à l'inscription d'un professionnel ou d'un établissement.",
                    'No payment dossier yet. It is created automatically when a professional or facility signs up.',
                  )}
                </InfoNote>
              )}
              {beneficiaries?.map((dossier) => (
                <DossierCard key={dossier.code} {...dossier} />
              ))}
              <SectionOfRows
                icon={<IcRoundPayments />}
                title={pickLocalized("Entrées d'argent", 'Money received')}
              >
                {total && (
                  <p className={styles.strong}>
                    {labelled(pickLocalized, ['Total reçu', 'Total received'], total)}
                  </p>
                )}
                {!payments?.length && <p>{pickLocalized('Aucun paiement reçu.', 'No payment received.')}</p>}
                {payments?.slice(0, mostPayments).map((payment, index) => (
                  <MovementRow key={index} {...payment} about={payment.reference} />
                ))}
              </SectionOfRows>
              <SectionOfRows icon={<IcRoundOutbox />} title={pickLocalized('Versements', 'Payouts')}>
                {!payouts?.length && <p>{pickLocalized('Aucun versement.', 'No payout.')}</p>}
                {payouts?.map((payout, index) => (
                  <MovementRow key={index} {...payout} about={payout.destination} />
                ))}
              </SectionOfRows>
            </>
          );
        }}
      </AsyncContent>
    </SimplePage>
  );
}

function DossierCard({ name, status, code, extension_masked, request, documents, missing }: PayeeDossierRow) {
  const pickLocalized = usePickLocalized();
  const lacking = missing?.filter(({ state }) => state === 'MISSING') ?? [];
  return (
    <SectionOfRows icon={<IcRoundAccountBalanceWallet />} title={name ?? ''}>
      <p className={styles.standing}>
        <strong>{payeeDossierStatusLabel(pickLocalized, status)}</strong>
        <small>{labelled(pickLocalized, ['Référence', 'Reference'], code)}</small>
        {extension_masked && (
          <span className={styles.extension}>
            {labelled(pickLocalized, ['Extension Kelapo', 'Kelapo extension'], extension_masked)}
          </span>
        )}
        {request && (
          <small>
            {`${pickLocalized('Demande', 'Request')} ${request.code} · ${request.status}`}
            <InWords>{payeeRequestStatusLabel(pickLocalized, request.status)}</InWords>
          </small>
        )}
      </p>
      <h3>{pickLocalized('Pièces', 'Documents')}</h3>
      {documents?.map((document) => (
        <DocumentRow key={`${document.code} ${document.side}`} {...document} />
      ))}
      {lacking.map(({ label_fr, label_en }) => (
        <p key={label_fr}>
          <TonedText tone="red">
            {`• ${labelled(pickLocalized, ['À fournir', 'To provide'], pickLocalized(label_fr, label_en))}`}
          </TonedText>
        </p>
      ))}
      {documents?.filter(isRefused).map((document) => (
        <ReplaceButton key={`${document.code} ${document.side}`} document={document} payee={name} />
      ))}
      {lacking.map(({ label_fr, label_en }) => (
        <SendDocumentButton
          key={label_fr}
          label={labelled(pickLocalized, ['Envoyer', 'Send'], pickLocalized(label_fr, label_en))}
          payee={name}
          isMeant={(requirement) => requirement.label_fr === label_fr}
        />
      ))}
    </SectionOfRows>
  );
}

/** How far Kelapo has got with a document. */
const markOf = (kelapoStatus: PayeeDocumentRow['kelapo_status']): Pick<ListRowProps, 'leading' | 'tone'> => {
  if (kelapoStatus === 'VERIFIED') return { leading: <IcRoundCheckCircle />, tone: 'green' };
  if (kelapoStatus === 'REJECTED') return { leading: <IcRoundErrorOutline />, tone: 'red' };
  return { leading: <IcRoundHourglassTop />, tone: 'blue' };
};

const sides = { FRONT: ' (recto)', BACK: ' (verso)' };

function DocumentRow({ code, side, tuvela_status, kelapo_status, reason }: PayeeDocumentRow) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const status = text(payeeDocumentStatusLabel(tuvela_status, kelapo_status));
  return (
    <ListRow
      {...markOf(kelapo_status)}
      title={breakable(code) + (side ? (sides[side] ?? '') : '')}
      subtitle={
        <>
          {reason ? `${status} — ${reason}` : status}
          <InWords>{payeeDocumentLabel(pickLocalized, code)}</InWords>
        </>
      }
    />
  );
}

function ReplaceButton({ document, payee }: { document: PayeeDocumentRow; payee: string | null }) {
  const { code, side } = document;
  const pickLocalized = usePickLocalized();
  const label = labelled(
    pickLocalized,
    ['Remplacer', 'Replace'],
    payeeDocumentLabel(pickLocalized, code) + (side ? (sides[side] ?? '') : ''),
  );
  // Only an identity document has sides; it is sent where that is proved.
  if (side) return <TextButton label={label} onPress={() => push('/identity/submit')} />;
  return (
    <SendDocumentButton label={label} payee={payee} isMeant={(requirement) => requirement.code === code} />
  );
}

function MovementRow(movement: MoneyMovementRow & { about: string | null }) {
  const { amount_minor, currency, status, date, about } = movement;
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      title={formatMinorFixed(amount_minor, currency)}
      subtitle={`${about ?? ''} · ${(date ?? '').split('T')[0]}`}
      trailing={
        <span>
          {status}
          <InWords>{paymentMovementStatusLabel(pickLocalized, status)}</InWords>
        </span>
      }
    />
  );
}
