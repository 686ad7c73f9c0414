import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import IcRoundPersonSearch from '~icons/ic/round-person-search';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { ChildCareOverviewRow } from '../../../contract/family';
import { callAppRpc } from '../../core/backend/backend';
import { lazyPage } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { vocabulary } from '../../core/text/vocabulary';
import { labelled } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionCard } from '../../core/ui/lists/section_card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { OwnDoctorButton } from '../care_team/own_doctor';
import { childCareOverviewProvider } from './family';

const careRoles = vocabulary(
  {
    GENERAL_DOCTOR: ['Médecin principal (pédiatre traitant)', 'Main doctor (paediatrician)'],
    SPECIALIST: ['Spécialiste', 'Specialist'],
  },
  ['Équipe de soins', 'Care team'],
);

const requestStatuses = vocabulary({
  PENDING: ['En attente de réponse', 'Awaiting answer'],
  DECLINED: ['Refusé', 'Declined'],
  CANCELLED: ['Annulé', 'Cancelled'],
});

const paediatricianSearch = lazyPage(
  async () => (await import('./paediatrician_search_sheet')).PaediatricianSearchSheet,
);

type Requests = ChildCareOverviewRow['requests'];

/** What a doctor has written when she accepted, such as what to bring along. */
const answerOf = (doctor: string | null, requests: Requests) =>
  requests?.findLast(({ status, doctor_name }) => status === 'ACCEPTED' && doctor_name === doctor)?.reason;

interface ChildDoctorsCardProps {
  patientId: string;
  name: string;
}

/** Who cares for the child, and whom a parent has asked to. */
export function ChildDoctorsCard({ patientId, name }: ChildDoctorsCardProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const overview = useQuery(childCareOverviewProvider(patientId));

  async function openPaediatricianSheet() {
    const isSent = await pushView<true>(paediatricianSearch({ patientId, childName: name }), 'sheet');
    void holders.invalidateQueries(childCareOverviewProvider(patientId));
    if (isSent) {
      showMessageSnack(
        pickLocalized(
          'Demande envoyée : le médecin vous répondra.',
          'Request sent: the doctor will answer you.',
        ),
      );
    }
  }

  return (
    <SectionCard
      icon={<IcRoundMedicalServices />}
      title={pickLocalized("Médecins de l'enfant", "Child's doctors")}
    >
      <AsyncContent of={overview}>
        {({ team, requests }) => (
          <>
            {!team?.length && (
              <p>{pickLocalized("Aucun médecin déclaré pour l'instant.", 'No doctor declared yet.')}</p>
            )}
            {team?.map(({ name: doctor, care_role }, index) => {
              const answer = answerOf(doctor, requests);
              return (
                <ListRow
                  key={index}
                  leading={<IcRoundVerifiedUser />}
                  title={doctor}
                  subtitle={[
                    careRoles.label(pickLocalized, care_role),
                    answer && labelled(pickLocalized, ['Réponse', 'Answer'], answer),
                  ]
                    .filter(Boolean)
                    .join('\n')}
                />
              );
            })}
            {requests
              ?.filter(({ status }) => status !== 'ACCEPTED')
              .map((request) => (
                <FollowRequest key={request.id} request={request} patientId={patientId} />
              ))}
          </>
        )}
      </AsyncContent>
      <TonalButton
        label={pickLocalized('Déclarer le pédiatre', 'Declare the paediatrician')}
        icon={<IcRoundPersonSearch />}
        onPress={openPaediatricianSheet}
      />
      {overview.data?.team && overview.data.team.length > 0 && <OwnDoctorButton />}
    </SectionCard>
  );
}

interface FollowRequestProps {
  request: NonNullable<Requests>[number];
  patientId: string;
}

function FollowRequest({ request, patientId }: FollowRequestProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { id, doctor_name, status, reason } = request;
  const isPending = status === 'PENDING';
  const cancelChildFollowRequest = useMutation({
    mutationFn: () => callAppRpc('cancel_doctor_follow', { p_request: id }),
    // Read again, the list says whether it was cancelled, also when the answer was lost.
    onSettled: () => holders.invalidateQueries(childCareOverviewProvider(patientId)),
  });
  return (
    <ListRow
      leading={isPending ? <IcRoundHourglassTop /> : <IcOutlineInfo />}
      title={doctor_name}
      subtitle={[requestStatuses.label(pickLocalized, status), reason].filter(Boolean).join(' · ')}
      action={
        isPending && (
          <TextButton
            label={pickLocalized('Annuler', 'Cancel')}
            icon={<IcRoundClose />}
            busy={cancelChildFollowRequest.isPending}
            onPress={() => cancelChildFollowRequest.mutate()}
          />
        )
      }
    />
  );
}
