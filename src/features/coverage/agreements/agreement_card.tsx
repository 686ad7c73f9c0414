import { useMutation } from '@tanstack/react-query';
import IcRoundPending from '~icons/ic/round-pending';
import IcRoundVerified from '~icons/ic/round-verified';
import type {
  AgreementChange,
  AgreementRow,
  AgreementStatus,
} from '../../../../contract/coverage/agreements';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled, useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { InWords } from '../../../core/ui/facts/in_words';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';
import styles from './agreement_card.module.css';
import { explainAgreement, hasRunOut, isMyTurn, useAgreementAction } from './agreements';

const { label: statusLabel } = vocabulary<AgreementStatus>({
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
  const InForceIcon = isInForce === true ? IcRoundVerified : IcRoundPending;
  return (
    <Card>
      <Expandable
        title={
          <span className={styles.parties}>
            <InForceIcon aria-hidden="true" style={toneStyle(isInForce === true ? 'teal' : 'orange')} />
            {parties}
          </span>
        }
        subtitle={
          <>
            {`${status} • ${agreement.starts_on} → ${agreement.ends_on ?? '—'}`}
            <InWords>
              {hasRunOut(agreement)
                ? pickLocalized('Terminé', 'Ended')
                : isMyTurn(agreement)
                  ? pickLocalized('Proposé : attend votre signature', 'Proposed: awaits your signature')
                  : statusLabel(pickLocalized, status)}
            </InWords>
          </>
        }
      >
        <WhatAbout value={parties}>
          <div className={styles.details}>
            <AgreementTerms agreement={agreement} />
            {(isRunning || isMyTurn(agreement)) && (
              <div className={styles.buttons}>
                {isMyTurn(agreement) && (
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
                  <OutlinedButton
                    label={text(changes.SUSPENDED)}
                    onPress={changeAgreementStatus('SUSPENDED')}
                  />
                )}
                {status === 'SUSPENDED' && (
                  <OutlinedButton label={text(changes.ACTIVE)} onPress={changeAgreementStatus('ACTIVE')} />
                )}
                {isRunning && (
                  <TextButton
                    label={text(changes.TERMINATED)}
                    onPress={changeAgreementStatus('TERMINATED')}
                  />
                )}
              </div>
            )}
            {status === 'PROPOSED' && !isMyTurn(agreement) && (
              <p>
                {pickLocalized(
                  "L'autre partie doit encore signer : jusque-là, aucun soin n'est pris en charge.",
                  'The other party has yet to sign: until then no care is covered.',
                )}
              </p>
            )}
          </div>
        </WhatAbout>
      </Expandable>
    </Card>
  );
}

function AgreementTerms({ agreement }: { agreement: AgreementRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { services, tariffs, events, payment_terms_days: days } = agreement;
  const terms: [label: string, value: string | null][] = [
    [pickLocalized('Préautorisation', 'Prior authorisation'), agreement.preauthorization_rules],
    [pickLocalized('Facturation', 'Billing'), agreement.billing_terms],
    [pickLocalized('Délai de paiement', 'Payment terms'), days == null ? null : `${days} j`],
    [pickLocalized('Contestation', 'Disputes'), agreement.dispute_procedure],
    [pickLocalized('Motif', 'Reason'), agreement.end_reason],
  ];
  return (
    <>
      {services && services.length > 0 && <LabelValueLine label="Services" value={services.join(', ')} />}
      {(tariffs ?? []).map(({ code, label, price_minor }) => (
        <p
          key={`${code} ${label}`}
        >{`• ${labelled(pickLocalized, `${code} ${label}`, formatMinorFixed(price_minor))}`}</p>
      ))}
      {terms.map(([label, value]) => value && <LabelValueLine key={label} label={label} value={value} />)}
      {(events ?? []).map(({ at, action, by }) => (
        <p key={at}>{[format.dateTime(at), action, by ?? ''].join(' • ')}</p>
      ))}
    </>
  );
}
