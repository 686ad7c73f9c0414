import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundDeleteOutline from '~icons/ic/round-delete-outline';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { type EnrolmentStage, isAwaitedMembership } from '../../../../contract/coverage/memberships';
import type { ExternalCoverageRow } from '../../../../contract/coverage/my_coverage';
import { callAppRpc } from '../../../core/backend/backend';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import pair from '../../../core/ui/buttons/button_pair.module.css';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { myCoverageProvider } from '../cards/my_coverage';
import { enrolmentStageLabel } from '../coverage_words';
import { explainMembership, isRunning, type Membership, rereadCoverage } from './insurance_overview';
import { InsurerContact, InsurersPrices, InsurersWords, WhatIsCovered } from './membership_standing';
import { externalCoverageKindLabel, membershipStatuses } from './membership_words';

/** The other steps say no more than that she waits, and for what. */
const answeredStages: EnrolmentStage[] = ['IN_REVIEW', 'DOCUMENTS_REQUESTED', 'ACCEPTED'];

/** One membership, with what its member may still decide. */
export function MembershipCard({ membership }: { membership: Membership }) {
  const pickLocalized = usePickLocalized();
  const { organisation, memberNumber, status } = membership;
  const { data: coverage } = useQuery(myCoverageProvider);
  const { card, detail } = coverage?.find((each) => each.card.member_id === membership.id) ?? {};
  const waitsAt = card && answeredStages.includes(card.stage) ? card.stage : null;
  const stage =
    status === 'PENDING_ACTIVATION'
      ? waitsAt
      : status === 'SUSPENDED' || status === 'EXPIRED'
        ? status
        : null;
  return (
    <ItemCard
      title={organisation}
      subtitle={pickLocalized('N° adhérent : ', 'Member no.: ') + (memberNumber ?? '—')}
    >
      <div>
        <StatusChip
          label={membershipStatuses.label(pickLocalized, status)}
          tone={membershipStatuses.tone(status)}
        />
        {stage && <InWords>{enrolmentStageLabel(pickLocalized, stage)}</InWords>}
      </div>
      {status === 'PENDING_ACTIVATION' && <CancelButton membership={membership} />}
      {status === 'PENDING_PATIENT_CONSENT' && <Proposal membership={membership} />}
      {status === 'PENDING_ACTIVATION' && card?.stage === 'AWAITING_PAYMENT' && (
        <p>
          {pickLocalized(
            "Payez la première prime à l'organisme : il active ensuite votre couverture.",
            'Pay the first premium to the insurer, who then activates your cover.',
          )}
        </p>
      )}
      {detail && <InsurersWords {...detail} />}
      {detail && isRunning(membership) && <WhatIsCovered {...detail} />}
      {isAwaitedMembership(status) && <InsurersPrices insurer={organisation} />}
      {status !== 'CANCELLED' && <InsurerContact insurer={organisation} />}
    </ItemCard>
  );
}

/** Takes a step, and shows what the membership is now, also when somebody else was faster. */
function useStep<Step>(take: (step: Step) => Promise<unknown>) {
  const holders = useQueryClient();
  const text = useWording();
  return useMutation({
    mutationFn: take,
    onError: (failure) => showMessageSnack(text(explainMembership(failure))),
    onSettled: () => rereadCoverage(holders),
  });
}

function CancelButton({ membership }: { membership: Membership }) {
  const pickLocalized = usePickLocalized();
  const { mutate, isPending } = useStep(() =>
    callAppRpc('cancel_insurance_subscription', { p_member: membership.id }),
  );
  return (
    <TextButton
      label={pickLocalized('Annuler ma demande', 'Cancel my request')}
      busy={isPending}
      onPress={() => mutate(undefined)}
    />
  );
}

function Proposal({ membership }: { membership: Membership }) {
  const pickLocalized = usePickLocalized();
  const {
    mutate: respondToMembership,
    isPending,
    variables: isAccepted,
  } = useStep((p_accept: boolean) =>
    callAppRpc('respond_insured_membership', { p_member: membership.id, p_accept }),
  );
  return (
    <>
      <p>
        {pickLocalized(
          "En acceptant, cet organisme pourra vérifier vos droits et traiter vos demandes de prise en charge. Il n'accède pas à votre dossier médical.",
          'By accepting, this organisation can check your cover and process your claims. It does not access your medical record.',
        )}
      </p>
      <div className={pair.pair}>
        <PrimaryButton
          label={pickLocalized('Accepter', 'Accept')}
          busy={isPending && isAccepted}
          disabled={isPending && !isAccepted}
          onPress={() => respondToMembership(true)}
        />
        <TextButton
          label={pickLocalized('Refuser', 'Decline')}
          busy={isPending && !isAccepted}
          disabled={isPending && isAccepted}
          onPress={() => respondToMembership(false)}
        />
      </div>
    </>
  );
}

/** Coverage by somebody who isn't on Tuvela. */
export function ExternalCoverageCard({ coverage }: { coverage: ExternalCoverageRow }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { id, name, kind, member_number, valid_until } = coverage;
  const { mutate, isPending } = useMutation({
    mutationFn: () => callAppRpc('remove_external_coverage', { p_id: id }),
    onError: showErrorSnack,
    onSettled: () => rereadCoverage(holders),
  });
  return (
    <ListRow
      leading={<IcRoundVerifiedUser />}
      title={name}
      subtitle={[
        externalCoverageKindLabel(pickLocalized, kind),
        member_number && pickLocalized('N° adhérent : ', 'Member no.: ') + member_number,
        valid_until && pickLocalized("Valable jusqu'au ", 'Valid until ') + valid_until,
      ]
        .filter(Boolean)
        .join(' · ')}
      action={
        <IconButton
          label={pickLocalized('Retirer', 'Remove')}
          icon={<IcRoundDeleteOutline />}
          disabled={isPending}
          onPress={() => mutate()}
        />
      }
    />
  );
}
