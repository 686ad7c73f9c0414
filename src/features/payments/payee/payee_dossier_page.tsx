import { useQuery } from '@tanstack/react-query';
import IcRoundAccountBalanceWallet from '~icons/ic/round-account-balance-wallet';
import IcRoundOutbox from '~icons/ic/round-outbox';
import IcRoundPayments from '~icons/ic/round-payments';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { MoneyMovementRow, PayeeDocumentRow, PayeeDossierRow } from '../../../../contract/payments';
import { push } from '../../../core/navigation/page_stack';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { TonedText } from '../../../core/ui/facts/toned_text';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionOfRows } from '../../../core/ui/lists/row_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import styles from './payee_dossier_page.module.css';
import { payeeFinancialsProvider, totalReceived } from './payee_financials';
import {
  isRefused,
  payeeDocumentLabel,
  payeeDocumentStatusLabel,
  payeeDocumentTone,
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
              <SectionOfRows icon={<IcRoundOutbox />} title={pickLocalized('Versements', 'Payouts')}>
                {!payouts?.length && <p>{pickLocalized('Aucun versement.', 'No payout.')}</p>}
                {payouts?.map((payout, index) => (
                  <MovementRow key={index} {...payout} about={payout.destination} />
                ))}
              </SectionOfRows>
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
            </>
          );
        }}
      </AsyncContent>
    </SimplePage>
  );
}

/** What she has to send again comes first. */
const byUrgency = (one: PayeeDocumentRow, other: PayeeDocumentRow): number =>
  Number(isRefused(other)) - Number(isRefused(one));

function DossierCard({ name, status, code, extension_masked, request, documents, missing }: PayeeDossierRow) {
  const pickLocalized = usePickLocalized();
  const lacking = missing?.filter(({ state }) => state === 'MISSING') ?? [];
  return (
    <SectionOfRows icon={<IcRoundAccountBalanceWallet />} title={name ?? ''}>
      <p className={styles.standing}>
        <strong>{payeeDossierStatusLabel(pickLocalized, status)}</strong>
        {extension_masked && (
          <span>{labelled(pickLocalized, ['Extension Kelapo', 'Kelapo extension'], extension_masked)}</span>
        )}
        <small>{labelled(pickLocalized, ['Référence', 'Reference'], code)}</small>
        {request && (
          <small>
            {`${pickLocalized('Demande', 'Request')} ${request.code} · ${payeeRequestStatusLabel(pickLocalized, request.status)}`}
          </small>
        )}
      </p>
      <h3>{pickLocalized('Pièces', 'Documents')}</h3>
      {lacking.map(({ label_fr, label_en }) => (
        <ListRow
          key={label_fr}
          title={pickLocalized(label_fr, label_en)}
          subtitle={<TonedText tone="red">{pickLocalized('À fournir', 'To provide')}</TonedText>}
          action={
            <SendDocumentButton
              label={pickLocalized('Envoyer', 'Send')}
              payee={name}
              isMeant={(requirement) => requirement.label_fr === label_fr}
            />
          }
        />
      ))}
      {[...(documents ?? [])].sort(byUrgency).map((document) => (
        <DocumentRow key={`${document.code} ${document.side}`} document={document} payee={name} />
      ))}
    </SectionOfRows>
  );
}

const sides = { FRONT: ' (recto)', BACK: ' (verso)' };

function DocumentRow({ document, payee }: { document: PayeeDocumentRow; payee: string | null }) {
  const { code, side, tuvela_status, kelapo_status, reason } = document;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const status = text(payeeDocumentStatusLabel(tuvela_status, kelapo_status));
  const replace = pickLocalized('Remplacer', 'Replace');
  return (
    <ListRow
      title={payeeDocumentLabel(pickLocalized, code) + (side ? (sides[side] ?? '') : '')}
      subtitle={
        <TonedText tone={payeeDocumentTone(document)}>{reason ? `${status} — ${reason}` : status}</TonedText>
      }
      action={
        isRefused(document) &&
        // Only an identity document has sides; it is sent where that is proved.
        (side ? (
          <TextButton label={replace} onPress={() => push('/identity/submit')} />
        ) : (
          <SendDocumentButton
            label={replace}
            payee={payee}
            isMeant={(requirement) => requirement.code === code}
          />
        ))
      }
    />
  );
}

function MovementRow(movement: MoneyMovementRow & { about: string | null }) {
  const { amount_minor, currency, status, date, about } = movement;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <ListRow
      title={formatMinorFixed(amount_minor, currency)}
      subtitle={[about, parseDateText(date) && format.date(date)].filter(Boolean).join(' · ')}
      trailing={paymentMovementStatusLabel(pickLocalized, status)}
    />
  );
}
