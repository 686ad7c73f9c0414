import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { callAppRpc } from '../../../core/backend/backend';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import pair from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { ApplicationAnswers } from '../enrolments/application_answers';
import { offeredSteps } from '../enrolments/enrolments';
import { useInsurerAction } from './use_insurer_action';

const enrolmentStatuses = vocabulary(
  {
    ACTIVE: ['Active', 'Active', 'teal'],
    PENDING_PATIENT_CONSENT: [
      "En attente de l'accord du patient",
      "Awaiting the patient's consent",
      'orange',
    ],
    DECLINED: ['Refusée', 'Declined', 'red'],
    SUSPENDED: ['Suspendue', 'Suspended', 'orange'],
    EXPIRED: ['Expirée', 'Expired', 'grey'],
    CANCELLED: ['Annulée par la personne', 'Cancelled by the person', 'grey'],
  },
  ['Terminée ou suspendue', 'Ended or suspended'],
);

interface EnrolmentCardProps {
  enrolment: EnrolmentRow;
  organisationId: string;
}

/** Somebody who has asked for a membership, with what the organisation has to know before it answers. */
export function EnrolmentCard({ enrolment, organisationId }: EnrolmentCardProps) {
  const pickLocalized = usePickLocalized();
  const { patient_name, offer_name, member_number, record_number, status } = enrolment;
  return (
    <ItemCard
      title={patient_name ?? ''}
      subtitle={[offer_name, member_number, record_number].filter(Boolean).join(' · ')}
    >
      <ApplicationAnswers of={enrolment} organisationId={organisationId} />
      {status !== 'PENDING_ACTIVATION' && (
        <StatusChip
          label={enrolmentStatuses.label(pickLocalized, status ?? 'ACTIVE')}
          tone={enrolmentStatuses.tone(status ?? 'ACTIVE')}
        />
      )}
      <Decision enrolment={enrolment} organisationId={organisationId} />
    </ItemCard>
  );
}

function Decision({ enrolment, organisationId }: EnrolmentCardProps) {
  const pickLocalized = usePickLocalized();
  const {
    mutate: decide,
    isPending,
    variables: isAccepted,
  } = useInsurerAction(organisationId, (p_accept: boolean) =>
    callAppRpc('activate_insured_member', { p_member: enrolment.insured_member_id, p_accept }),
  );
  const steps = offeredSteps(enrolment.status);
  if (steps.comeBack)
    return (
      <OutlinedButton
        label={pickLocalized("Réactiver l'adhésion", 'Activate membership again')}
        busy={isPending}
        onPress={() => decide(true)}
      />
    );
  if (!steps.activate) return null;
  /** It lies beside the other answer, and nobody can take it back. */
  const decline = async () => {
    const isSure = await confirmAction({
      title: pickLocalized("Refuser l'adhésion ?", 'Decline the membership?'),
      about: enrolment.patient_name ?? '',
      text: pickLocalized(
        'Cette personne devra faire une nouvelle demande.',
        'This person will have to apply again.',
      ),
      confirmLabel: pickLocalized('Refuser', 'Decline'),
      danger: true,
    });
    if (isSure) decide(false);
  };
  return (
    <div className={pair.pair}>
      <OutlinedButton
        label={pickLocalized('Refuser', 'Decline')}
        danger
        busy={isPending && !isAccepted}
        disabled={isPending && isAccepted}
        onPress={() => void decline()}
      />
      <PrimaryButton
        label={pickLocalized("Activer l'adhésion", 'Activate membership')}
        busy={isPending && isAccepted}
        disabled={isPending && !isAccepted}
        onPress={() => decide(true)}
      />
    </div>
  );
}
