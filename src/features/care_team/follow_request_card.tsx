import type { IncomingFollowRequestRow } from '../../../contract/care_team';
import { push, pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { nameInitials } from '../../core/text/names';
import { vocabulary } from '../../core/text/vocabulary';
import { labelled } from '../../core/text/wording';
import buttons from '../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { StatusChip } from '../../core/ui/facts/status_chip';
import { ItemCard } from '../../core/ui/lists/item_card';
import { FollowAnswerDialog } from './follow_answer_dialog';
import styles from './follow_request_card.module.css';
import { followKinds } from './follow_requests';

const statuses = vocabulary(
  {
    PENDING: ['En attente de votre réponse', 'Awaiting your answer', 'orange'],
    ACCEPTED: ['Acceptée', 'Accepted'],
    DECLINED: ['Refusée', 'Declined'],
    CANCELLED: ['Annulée par le patient', 'Cancelled by the patient'],
  },
  ['En attente de votre réponse', 'Awaiting your answer'],
);

/** What one patient asks the doctor. */
export function FollowRequestCard({ request }: { request: IncomingFollowRequestRow }) {
  const pickLocalized = usePickLocalized();
  const { patient_name, patient_photo, birth_year, zone, kind, message, referred_by, status, reason } =
    request;
  const name = patient_name ?? '';
  const respondFollowRequest = (isAccepted: boolean) =>
    void pushView(
      <FollowAnswerDialog requestId={request.id} patient={name} isAccepted={isAccepted} />,
      'dialog',
    );
  return (
    <ItemCard
      leading={<PersonAvatar photoPath={patient_photo} initials={nameInitials(name)} radius={22} />}
      title={name}
      subtitle={[birth_year && `${pickLocalized('Né(e) en', 'Born in')} ${birth_year}`, zone]
        .filter(Boolean)
        .join(' · ')}
    >
      <p className={styles.kind}>{followKinds.label(pickLocalized, kind)}</p>
      {message && <p>« {message} »</p>}
      {referred_by && (
        <p className={styles.referral}>
          {pickLocalized('Adressé par', 'Referred by')} {referred_by}
        </p>
      )}
      <div>
        <StatusChip label={statuses.label(pickLocalized, status)} tone={statuses.tone(status)} />
      </div>
      {kind === 'PRIVATE' && status === 'ACCEPTED' && (
        <p>
          {pickLocalized(
            'Le suivi commence quand le patient a payé : il se trouve alors parmi vos patients.',
            'The follow-up starts once the patient has paid: they are then among your patients.',
          )}
        </p>
      )}
      {reason && <p>{labelled(pickLocalized, ['Votre réponse', 'Your answer'], reason)}</p>}
      {status === 'PENDING' && (
        <div className={buttons.pair}>
          <OutlinedButton
            label={pickLocalized('Refuser', 'Decline')}
            onPress={() => respondFollowRequest(false)}
          />
          <PrimaryButton
            label={pickLocalized('Accepter', 'Accept')}
            onPress={() => respondFollowRequest(true)}
          />
        </div>
      )}
      {status === 'ACCEPTED' && (
        <TextButton
          label={pickLocalized('Mes patients', 'My patients')}
          onPress={() => push('/pro/patients')}
        />
      )}
    </ItemCard>
  );
}
