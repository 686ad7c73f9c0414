import IcRoundCheck from '~icons/ic/round-check';
import IcRoundClose from '~icons/ic/round-close';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { callAppRpc } from '../../../core/backend/backend';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TonedText } from '../../../core/ui/facts/toned_text';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { ApplicationAnswers } from '../enrolments/application_answers';
import { NumberOfOthers } from '../enrolments/number_of_others';
import styles from './enrolment_card.module.css';
import { useInsurerAction } from './use_insurer_action';

/** Nobody who was refused or has left reads as a member. */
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
  'ACTIVE',
);

interface EnrolmentCardProps {
  enrolment: EnrolmentRow;
  organisationId: string;
}

/** Somebody who has asked for a membership, with what the organisation has to know before it answers. */
export function EnrolmentCard({ enrolment, organisationId }: EnrolmentCardProps) {
  const pickLocalized = usePickLocalized();
  const { patient_name, offer_name, member_number, record_number, status } = enrolment;
  const isWaiting = status === 'PENDING_ACTIVATION';
  const { mutate: decide, isPending } = useInsurerAction(organisationId, (p_accept: boolean) =>
    callAppRpc('activate_insured_member', { p_member: enrolment.insured_member_id, p_accept }),
  );
  return (
    <div className={styles.request}>
      <NumberOfOthers of={enrolment} organisationId={organisationId} />
      <ItemCard
        title={patient_name ?? ''}
        subtitle={[offer_name, member_number, record_number].filter(Boolean).join(' · ')}
        trailing={
          !isWaiting && (
            <TonedText tone={enrolmentStatuses.tone(status)}>
              {enrolmentStatuses.label(pickLocalized, status)}
            </TonedText>
          )
        }
        action={
          isWaiting && (
            <>
              <IconButton
                label={pickLocalized('Refuser', 'Decline')}
                icon={<IcRoundClose />}
                danger
                disabled={isPending}
                onPress={() => decide(false)}
              />
              <span className={styles.accept}>
                <IconButton
                  label={pickLocalized("Activer l'adhésion", 'Activate membership')}
                  icon={<IcRoundCheck />}
                  disabled={isPending}
                  onPress={() => decide(true)}
                />
              </span>
            </>
          )
        }
      >
        <ApplicationAnswers of={enrolment} />
      </ItemCard>
    </div>
  );
}
