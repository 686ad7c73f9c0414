import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundBolt from '~icons/ic/round-bolt';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundRefresh from '~icons/ic/round-refresh';
import type { ImmediateDoctorRow } from '../../../contract/appointments';
import { readAnswers } from '../../core/form/answers';
import { FormMapProvider } from '../../core/form/form_field';
import type { Questions } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import { type KeptAnswers, WithKeptAnswers } from '../../core/form/kept_answers';
import { useAnswersOfVisit } from '../../core/form/unsaved_answers';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { firstTwoLetters } from '../../core/text/names';
import { useWording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { Form } from '../../core/ui/fields/form';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ItemCard } from '../../core/ui/lists/item_card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { childCareOverviewProvider } from '../family/family';
import { myAppointmentsProvider, remoteModeQuestion, renewAppointments } from './appointments';
import { FailedRequest } from './failed_request';
import { ForWhom, type ForWhomChosen } from './for_whom';
import {
  findWaitingRequest,
  immediateDoctorsProvider,
  requestImmediateConsultation,
} from './immediate_request';
import { ImmediateRequestPanel } from './immediate_request_panel';

const questions = [
  remoteModeQuestion,
  {
    kind: 'text',
    name: 'reason',
    label: ['Motif (ex. fièvre depuis hier)', 'Reason (e.g. fever since yesterday)'],
    most: 300,
  },
] as const satisfies Questions;

const title = ['Consultation immédiate', 'Immediate consultation'] as const;

/** Asks one of the doctors who can be reached for a consultation right now, and waits for her answer. */
export function ImmediateConsultationPage({ patientId: named }: { patientId: string | null }) {
  return (
    <ForWhom named={named} at="/consult-now" title={title}>
      {(chosen) => <ImmediateConsultationFor key={chosen.patientId} {...chosen} />}
    </ForWhom>
  );
}

const ImmediateConsultationFor = (chosen: ForWhomChosen) => (
  <WithKeptAnswers of={`immediate consultation ${chosen.patientId}`}>
    {(answers) => <ImmediateConsultation {...chosen} {...answers} />}
  </WithKeptAnswers>
);

type ImmediateConsultationProps = ForWhomChosen & KeptAnswers;

function ImmediateConsultation({ patientId, childName, keptAs, kept }: ImmediateConsultationProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const form = useAnswersOfVisit(kept, keptAs);
  // Undefined until she does something here: then a request goes on that she made before the phone started anew.
  const [requestId, setRequestId] = useState<string | null>();
  const earlier = useQuery({ ...myAppointmentsProvider(null), enabled: requestId === undefined });
  // A list from before may hold one that has ended, or lack the one that a doctor has accepted.
  const isKnown = requestId === undefined && earlier.isFetchedAfterMount && earlier.isSuccess;
  const waiting = isKnown && findWaitingRequest(earlier.data, patientId);
  if (waiting) setRequestId(waiting.id);
  const sendImmediateRequest = useMutation({
    mutationFn(doctorId: string) {
      const { mode, reason } = readAnswers(questions, form.values());
      return requestImmediateConsultation({ patientId, doctorId, mode, reason: reason || null });
    },
    onSuccess: setRequestId,
    onSettled: () => void renewAppointments(holders),
  });
  return (
    <SimplePage
      title={text(title)}
      subtitle={childName && pickLocalized(`Pour ${childName}`, `For ${childName}`)}
      wide
    >
      <InfoNote icon={<IcRoundBolt />} tone="blue">
        {pickLocalized(
          "Le médecin choisi reçoit une alerte. Il accepte s'il est disponible ; sinon la demande expire au bout de 15 minutes et vous pouvez en choisir un autre. En cas d'urgence vitale, utilisez le bouton Urgence.",
          'The chosen doctor receives an alert. They accept if available; otherwise the request expires after 15 minutes and you can choose another one. In a life-threatening emergency, use the Emergency button.',
        )}
      </InfoNote>
      <PrimaryButton
        danger
        icon={<IcRoundEmergency />}
        label={pickLocalized('Urgence', 'Emergency')}
        onPress={() => push(childName ? '/emergency?child' : '/emergency')}
      />
      {/* Where only its answer was lost, the request goes on. */}
      {!requestId && sendImmediateRequest.isError && <FailedRequest failure={sendImmediateRequest.error} />}
      {requestId ? (
        <ImmediateRequestPanel
          id={requestId}
          onGivenUp={() => {
            sendImmediateRequest.reset();
            setRequestId(null);
          }}
        />
      ) : (
        <>
          <Form busy={sendImmediateRequest.isPending} onSubmit={() => {}}>
            <FormMapProvider form={form}>
              <FormItems items={questions} />
            </FormMapProvider>
          </Form>
          <ReachableDoctors
            asked={sendImmediateRequest.isPending ? sendImmediateRequest.variables : null}
            patientId={patientId}
            isForChild={childName !== undefined}
            onAsk={(doctorId) => !sendImmediateRequest.isPending && sendImmediateRequest.mutate(doctorId)}
          />
        </>
      )}
    </SimplePage>
  );
}

interface ReachableDoctorsProps {
  patientId: string | null;
  isForChild: boolean;
  /** The one to whom a request is being sent. */
  asked: string | null;
  onAsk: (doctorId: string) => void;
}

function ReachableDoctors({ patientId, isForChild, asked, onAsk }: ReachableDoctorsProps) {
  const pickLocalized = usePickLocalized();
  const doctors = useQuery(immediateDoctorsProvider);
  // The list tells who follows its reader; of a child's doctors only the names are known.
  const ofChild = useQuery({ ...childCareOverviewProvider(patientId ?? ''), enabled: isForChild });
  const isOwn = ({ name, my_doctor }: ImmediateDoctorRow) =>
    isForChild ? ofChild.data?.team?.some((each) => each.name === name) : my_doctor;
  const describe = (doctor: ImmediateDoctorRow) => {
    const { general, specialty_fr, specialty_en } = doctor;
    const own = isForChild
      ? pickLocalized("Médecin de l'enfant", "Child's doctor")
      : pickLocalized('Mon médecin', 'My doctor');
    return [
      isOwn(doctor) && own,
      general && pickLocalized('Médecin généraliste', 'General doctor'),
      pickLocalized(specialty_fr, specialty_en),
    ]
      .filter(Boolean)
      .join(' · ');
  };
  return (
    <>
      <SectionTitle title={pickLocalized('Médecins joignables maintenant', 'Doctors reachable now')} />
      <AsyncContent
        of={doctors}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized(
          "Aucun médecin disponible pour l'instant. Prenez un rendez-vous ou réessayez dans quelques minutes.",
          'No doctor available right now. Book an appointment or try again in a few minutes.',
        )}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((doctor) => (
              <ItemCard
                key={doctor.user_id}
                leading={
                  <PersonAvatar
                    photoPath={doctor.photo}
                    initials={firstTwoLetters(doctor.name)}
                    radius={22}
                  />
                }
                title={doctor.name ?? ''}
                subtitle={describe(doctor)}
              >
                <TonalButton
                  label={pickLocalized('Demander', 'Request')}
                  busy={asked === doctor.user_id}
                  disabled={asked != null && asked !== doctor.user_id}
                  onPress={() => onAsk(doctor.user_id)}
                />
              </ItemCard>
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <TextButton
        icon={<IcRoundRefresh />}
        label={pickLocalized('Actualiser', 'Refresh')}
        busy={doctors.isFetching}
        onPress={() => void doctors.refetch()}
      />
    </>
  );
}
