import { useMutation } from '@tanstack/react-query';
import IcRoundPending from '~icons/ic/round-pending';
import IcRoundVerified from '~icons/ic/round-verified';
import type {
  AgreementChange,
  AgreementRow,
  AgreementStatus,
} from '../../../../contract/coverage/agreements';
import { planCurrency } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { showMessageSnack } from '../../../core/navigation/snack';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { periodText } from '../../../core/text/period';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled, useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { Expandable } from '../../../core/ui/lists/expandable';
import { ItemCard } from '../../../core/ui/lists/item_card';
import styles from './agreement_card.module.css';
import { explainAgreement, hasRunOut, isStopped, useAgreementAction } from './agreements';

const statuses = vocabulary<AgreementStatus>({
  PROPOSED: ['Proposé', 'Proposed'],
  REJECTED: ['Refusé', 'Rejected'],
  ACTIVE: ['Actif', 'Active'],
  SUSPENDED: ['Suspendu', 'Suspended'],
  TERMINATED: ['Résilié', 'Terminated'],
});

const changes = {
  SUSPENDED: ['Suspendre', 'Suspend'],
  ACTIVE: ['Réactiver', 'Reactivate'],
  TERMINATED: ['Résilier', 'Terminate'],
} as const satisfies Record<AgreementChange, Wording>;

/** What members find at the next desk. */
const consequences: { [Change in AgreementChange]?: Wording } = {
  SUSPENDED: [
    "Tant que l'accord est suspendu, les soins des assurés ne sont plus pris en charge dans cet établissement.",
    "As long as the agreement is suspended, members' care is no longer covered at this facility.",
  ],
  TERMINATED: [
    "C'est définitif : pour couvrir de nouveau des soins dans cet établissement, il faudra un autre accord.",
    'This is final: covering care at this facility again will take another agreement.',
  ],
};

interface AgreementCardProps {
  agreement: AgreementRow;
  organisationId: string;
}

/** An agreement with its terms, and what this organisation can do about it. */
export function AgreementCard({ agreement, organisationId }: AgreementCardProps) {
  const { id, status, in_force: isInForce, insurer, provider } = agreement;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const act = useAgreementAction(organisationId);
  const answerAgreementProposal = (isAccepted: boolean, note: string | null) =>
    act(() =>
      callAppRpc('sign_agreement', {
        p_agreement: id,
        p_org: organisationId,
        p_accept: isAccepted,
        p_note: note,
      }),
    );
  const signing = useMutation({
    mutationFn: () => answerAgreementProposal(true, null),
    onError: (failure) => showMessageSnack(text(explainAgreement(failure))),
  });

  const parties = `${insurer} ↔ ${provider}`;
  const askReason = (
    keptAs: AgreementChange | 'REJECTED',
    title: string,
    send: (reason: string) => Promise<unknown>,
  ) => {
    const consequence = keptAs === 'REJECTED' ? undefined : consequences[keptAs];
    void promptText({
      keptAs: `agreement_${keptAs} ${id}`,
      title,
      about: (
        <>
          <p>{parties}</p>
          {consequence && <p>{text(consequence)}</p>}
        </>
      ),
      label: pickLocalized('Motif', 'Reason'),
      required: true,
      explain: explainAgreement,
      send,
    });
  };
  const changeAgreementStatus = (next: AgreementChange) => () =>
    askReason(next, text(changes[next]), (reason) =>
      act(() =>
        callAppRpc('end_agreement', {
          p_agreement: id,
          p_org: organisationId,
          p_status: next,
          p_reason: reason,
        }),
      ),
    );
  const refuse = () =>
    askReason('REJECTED', pickLocalized("Refuser l'accord", 'Reject agreement'), (reason) =>
      answerAgreementProposal(false, reason),
    );

  const isRunning = status === 'ACTIVE' || status === 'SUSPENDED';
  return (
    <ItemCard
      leading={isInForce === true ? <IcRoundVerified /> : <IcRoundPending />}
      tone={isInForce === true ? 'teal' : 'orange'}
      title={parties}
      subtitle={`${statuses.label(pickLocalized, status)} • ${periodText(pickLocalized, format, agreement.starts_on, agreement.ends_on)}`}
    >
      {isStopped(agreement) && <WhyStopped agreement={agreement} />}
      {status === 'PROPOSED' && !agreement.awaiting_my_signature && (
        <p>
          {pickLocalized(
            "L'autre partie doit encore signer : jusque-là, aucun soin n'est pris en charge.",
            'The other party has yet to sign: until then no care is covered.',
          )}
        </p>
      )}
      <Expandable title={pickLocalized('Détails', 'Details')} startsOpen={agreement.awaiting_my_signature}>
        <AgreementTerms agreement={agreement} />
      </Expandable>
      {(isRunning || agreement.awaiting_my_signature) && (
        <div className={styles.buttons}>
          {agreement.awaiting_my_signature === true && (
            <>
              <PrimaryButton
                label={pickLocalized('Signer', 'Sign')}
                busy={signing.isPending}
                onPress={() => signing.mutate()}
              />
              <OutlinedButton
                label={pickLocalized('Refuser', 'Reject')}
                disabled={signing.isPending}
                onPress={refuse}
              />
            </>
          )}
          {status === 'ACTIVE' && (
            <OutlinedButton label={text(changes.SUSPENDED)} onPress={changeAgreementStatus('SUSPENDED')} />
          )}
          {status === 'SUSPENDED' && (
            <OutlinedButton label={text(changes.ACTIVE)} onPress={changeAgreementStatus('ACTIVE')} />
          )}
          {isRunning && (
            <TextButton label={text(changes.TERMINATED)} onPress={changeAgreementStatus('TERMINATED')} />
          )}
        </div>
      )}
    </ItemCard>
  );
}

/** Who has stopped an agreement, when and why: care isn't paid meanwhile. */
function WhyStopped({ agreement }: { agreement: AgreementRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { status, events, end_reason: reason, ends_on } = agreement;
  if (hasRunOut(agreement) && ends_on) {
    const day = format.date(ends_on);
    return (
      <ErrorBanner
        message={pickLocalized(
          `Terminé le ${day} : c'était la date de fin prévue.`,
          `Ended on ${day}: that was the agreed end date.`,
        )}
      />
    );
  }
  const last = events?.findLast(({ action }) => action === status);
  return (
    <ErrorBanner
      message={[
        last
          ? `${statuses.label(pickLocalized, status)} ${format.dateTime(last.at)}`
          : statuses.label(pickLocalized, status),
        last?.by,
        reason,
      ]
        .filter(Boolean)
        .join(' • ')}
    />
  );
}

function AgreementTerms({ agreement }: { agreement: AgreementRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { services, tariffs, events, payment_terms_days: days } = agreement;
  const terms: [label: string, value: string | null][] = [
    [pickLocalized('Préautorisation', 'Prior authorisation'), agreement.preauthorization_rules],
    [pickLocalized('Facturation', 'Billing'), agreement.billing_terms],
    [
      pickLocalized('Délai de paiement', 'Payment terms'),
      days === null ? null : pickLocalized(countedInFrench(days, 'jour'), countedInEnglish(days, 'day')),
    ],
    [pickLocalized('Contestation', 'Disputes'), agreement.dispute_procedure],
    [pickLocalized('Motif', 'Reason'), agreement.status === 'REJECTED' ? agreement.end_reason : null],
  ];
  return (
    <div className={styles.details}>
      {services && services.length > 0 && <LabelValueLine label="Services" value={services.join(', ')} />}
      {(tariffs ?? []).map(({ code, label, price_minor }) => (
        <p
          key={`${code} ${label}`}
        >{`• ${labelled(pickLocalized, `${code} ${label}`, formatMinorFixed(price_minor, planCurrency))}`}</p>
      ))}
      {terms.map(([label, value]) => value && <LabelValueLine key={label} label={label} value={value} />)}
      {(events ?? []).map(({ at, action, by }) => (
        <p key={at}>{[format.dateTime(at), statuses.label(pickLocalized, action), by ?? ''].join(' • ')}</p>
      ))}
    </div>
  );
}
