import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundEvent from '~icons/ic/round-event';
import type { FollowRequestRow } from '../../../contract/care_team';
import { useOnboardingState } from '../../core/account/onboarding';
import { callAppRpc } from '../../core/backend/backend';
import { push } from '../../core/navigation/page_stack';
import { showErrorSnack } from '../../core/navigation/snack';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { nameInitials } from '../../core/text/names';
import { vocabulary } from '../../core/text/vocabulary';
import { labelled } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { followKinds, myFollowRequestsProvider, renewMyDoctors } from './follow_requests';
import styles from './my_follow_requests_section.module.css';
import { payPrivateFollow } from './pay_private_follow';

const mostShown = 6;

const statuses = vocabulary(
  {
    ACCEPTED: ['Acceptée', 'Accepted'],
    DECLINED: ['Refusée', 'Declined'],
    CANCELLED: ['Annulée', 'Cancelled'],
  },
  ['En attente de la réponse du médecin', "Awaiting the doctor's answer"],
);

/** What the patient has asked doctors, and what they have answered. */
export function MyFollowRequestsSection() {
  const pickLocalized = usePickLocalized();
  const read = useQuery(myFollowRequestsProvider);
  return (
    <KeptRoom of={read} name="follow_requests">
      {read.data && read.data.length > 0 && (
        <section>
          <SectionTitle title={pickLocalized('Mes demandes', 'My requests')} />
          <Card>
            {read.data.slice(0, mostShown).map((request) => (
              <FollowRequest key={request.id} request={request} />
            ))}
          </Card>
        </section>
      )}
    </KeptRoom>
  );
}

const isToBePaid = ({ private_status }: FollowRequestRow): boolean =>
  private_status === 'AWAITING_PAYMENT' || private_status === 'PAYMENT_LAPSED';

function stateOf(request: FollowRequestRow, pickLocalized: PickLocalized): string {
  if (request.status !== 'ACCEPTED' || request.private_status !== 'AWAITING_PAYMENT')
    return statuses.label(pickLocalized, request.status);
  return pickLocalized('Acceptée — payez le suivi pour commencer', 'Accepted — pay the follow-up to start');
}

function FollowRequest({ request }: { request: FollowRequestRow }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { id, doctor_name, doctor_photo, kind, status, reason } = request;
  const name = doctor_name ?? '';
  const ownId = useOnboardingState()?.patientId;
  /** There is still something to do. */
  const isOpen = status === 'PENDING' || isToBePaid(request);
  const cancelFollowRequest = useMutation({
    mutationFn: () => callAppRpc('cancel_doctor_follow', { p_request: id }),
    // Read again, the list says whether it was cancelled, also when the answer was lost.
    onSettled: () => renewMyDoctors(holders),
    onError: showErrorSnack,
  });
  const pay = useMutation({
    mutationFn: () => payPrivateFollow(request, holders),
    onError: showErrorSnack,
  });
  return (
    <ListRow
      leading={<PersonAvatar photoPath={doctor_photo} initials={nameInitials(name)} radius={20} />}
      title={name}
      subtitle={[
        followKinds.label(pickLocalized, kind),
        stateOf(request, pickLocalized),
        request.private_status === 'PAYMENT_LAPSED' &&
          pickLocalized(
            'Le mois payé est fini : payez le suivant',
            'The paid month is over: pay the next one',
          ),
        reason && labelled(pickLocalized, ['Réponse', 'Answer'], reason),
      ]
        .filter(Boolean)
        .join('\n')}
      trailing={
        !isOpen &&
        (status === 'ACCEPTED' ? (
          <IcRoundCheckCircle className={styles.accepted} aria-hidden="true" />
        ) : (
          <IcOutlineInfo aria-hidden="true" />
        ))
      }
      action={
        isToBePaid(request) ? (
          <PrimaryButton
            label={pickLocalized('Payer', 'Pay')}
            busy={pay.isPending}
            onPress={() => pay.mutate()}
          />
        ) : status === 'PENDING' ? (
          <TextButton
            label={pickLocalized('Annuler', 'Cancel')}
            icon={<IcRoundClose />}
            busy={cancelFollowRequest.isPending}
            onPress={() => cancelFollowRequest.mutate()}
          />
        ) : (
          // Whoever is told that a doctor has accepted is told to book, and comes here.
          status === 'ACCEPTED' && (
            <TextButton
              label={pickLocalized('Prendre rendez-vous', 'Book an appointment')}
              icon={<IcRoundEvent />}
              onPress={() =>
                push(ownId ? `/appointment-book?patient=${ownId}` : '/appointment-book', { fullName: name })
              }
            />
          )
        )
      }
    />
  );
}
