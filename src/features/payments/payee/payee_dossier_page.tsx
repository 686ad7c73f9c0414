import { useQuery } from '@tanstack/react-query';
import IcRoundAccountBalanceWallet from '~icons/ic/round-account-balance-wallet';
import IcRoundOutbox from '~icons/ic/round-outbox';
import IcRoundPayments from '~icons/ic/round-payments';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { MoneyMovementRow, PayeeDocumentRow, PayeeDossierRow } from '../../../../contract/payments';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { labelled, useWording } from '../../../core/text/wording';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import styles from './payee_dossier_page.module.css';
import { payeeFinancialsProvider, totalReceived } from './payee_financials';
import {
  isRefused,
  payeeDocumentIcon,
  payeeDocumentLabel,
  payeeDocumentStatusLabel,
  payeeDocumentTone,
  payeeDossierStatusLabel,
  payeeRequestStatusLabel,
  paymentMovementStatusLabel,
} from './payee_words';
import { ReplaceDocumentButton } from './replace_document';

const mostPayments = 50;

/** How far Kelapo has got with whoever is to be paid, and what she was paid. */
export function PayeeDossierPage() {
  const pickLocalized = usePickLocalized();
  const financials = useQuery(payeeFinancialsProvider);
  return (
    <SimplePage
      title={pickLocalized('Mes paiements et mon dossier Kelapo', 'My payments and Kelapo dossier')}
      onRefresh={financials.refetch}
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
              <SectionCard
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
              </SectionCard>
              <SectionCard icon={<IcRoundOutbox />} title={pickLocalized('Versements', 'Payouts')}>
                {!payouts?.length && <p>{pickLocalized('Aucun versement.', 'No payout.')}</p>}
                {payouts?.map((payout, index) => (
                  <MovementRow key={index} {...payout} about={payout.destination} />
                ))}
              </SectionCard>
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
  return (
    <SectionCard icon={<IcRoundAccountBalanceWallet />} title={name ?? ''}>
      <p className={styles.status}>{payeeDossierStatusLabel(pickLocalized, status)}</p>
      <p className={styles.muted}>{labelled(pickLocalized, ['Référence', 'Reference'], code)}</p>
      {extension_masked && (
        <p className={styles.strong}>
          {labelled(pickLocalized, ['Extension Kelapo', 'Kelapo extension'], extension_masked)}
        </p>
      )}
      {request && (
        <p className={styles.muted}>
          {`${pickLocalized('Demande', 'Request')} ${request.code} · ${payeeRequestStatusLabel(pickLocalized, request.status)}`}
        </p>
      )}
      <h3>{pickLocalized('Pièces', 'Documents')}</h3>
      {missing
        ?.filter(({ state }) => state === 'MISSING')
        .map(({ label_fr, label_en }) => (
          <p key={label_fr} className={styles.missing}>
            {`• ${labelled(pickLocalized, ['À fournir', 'To provide'], pickLocalized(label_fr, label_en))}`}
          </p>
        ))}
      {[...(documents ?? [])].sort(byUrgency).map((document) => (
        <DocumentRow key={`${document.code} ${document.side}`} document={document} payee={name} />
      ))}
    </SectionCard>
  );
}

const sides = { FRONT: ' (recto)', BACK: ' (verso)' };

function DocumentRow({ document, payee }: { document: PayeeDocumentRow; payee: string | null }) {
  const { code, side, tuvela_status, kelapo_status, reason } = document;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const status = text(payeeDocumentStatusLabel(tuvela_status, kelapo_status));
  const title = payeeDocumentLabel(pickLocalized, code) + (side ? (sides[side] ?? '') : '');
  return (
    <ListRow
      leading={payeeDocumentIcon(kelapo_status)}
      tone={payeeDocumentTone(kelapo_status)}
      title={title}
      subtitle={reason ? `${status} — ${reason}` : status}
      action={
        isRefused(document) && (
          <WhatAbout value={title}>
            <ReplaceDocumentButton code={code} side={side} payee={payee} />
          </WhatAbout>
        )
      }
    />
  );
}

/** The same day as on the page of the balance: an instant's own text names it in UTC. */
function dayOf(date: string | null): string {
  const instant = parseDateText(date);
  return instant ? formatIsoDate(instant) : (date ?? '');
}

function MovementRow(movement: MoneyMovementRow & { about: string | null }) {
  const { amount_minor, currency, status, date, about } = movement;
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      title={formatMinorFixed(amount_minor, currency)}
      subtitle={`${about ?? ''} · ${dayOf(date)}`}
      trailing={paymentMovementStatusLabel(pickLocalized, status)}
    />
  );
}
