import { useMutation } from '@tanstack/react-query';
import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import { useActivePatientId, useRepresentedPatient } from '../../core/account/active_patient';
import { currentHolders } from '../../core/account/holders';
import { callAppRpc } from '../../core/backend/backend';
import { push, returnTo } from '../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { putFirst } from '../../core/state/put_first';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { openMenu } from '../../core/ui/pages/menu_sheet';
import { ConnectService } from '../connect/messages/connect_service';
import { useStartConversation } from '../connect/new_conversation/start_conversation';
import { myCareDoctorsProvider } from './care_doctors';

interface Doctor {
  userId: string;
  name: string;
}

async function ownDoctors(): Promise<Doctor[]> {
  const doctors = await currentHolders().fetchQuery(myCareDoctorsProvider);
  return putFirst(doctors, ({ careRole }) => careRole === 'GENERAL_DOCTOR').map(
    ({ memberUserId, fullName }) => ({ userId: memberUserId, name: fullName }),
  );
}

/** Of somebody else's doctors the backend tells the names alone; the directory knows who they are. */
async function doctorsOf(patientId: string): Promise<Doctor[]> {
  const { team } = await callAppRpc('child_care_overview', { p_patient: patientId });
  const names = [...new Set(team?.flatMap(({ name }) => name ?? []))];
  const found = await Promise.all(
    names.map((name) =>
      callAppRpc('directory_search', { p_query: name, p_kind: 'DOCTOR', p_limit: 10, p_offset: 0 }),
    ),
  );
  return found.flatMap((rows, index) => {
    const [same, another] = rows.filter(({ name }) => name === names[index]);
    return same && !another ? { userId: same.target_id, name: same.name ?? '' } : [];
  });
}

/** The way to the doctor who follows the patient: a conversation, in which she can also be called. */
export function useOwnDoctor() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  const about = useRepresentedPatient();
  const conversation = useStartConversation(({ userId }: Doctor) => {
    const subject = about
      ? pickLocalized(`Au sujet de ${about.label}`, `About ${about.label}`)
      : pickLocalized('Échange avec mon médecin', 'Conversation with my doctor');
    return ConnectService.startCareConversation(patientId ?? '', userId, subject);
  });
  const label = about
    ? pickLocalized("Consulter le médecin de l'enfant", "Consult the child's doctor")
    : pickLocalized('Consulter mon médecin', 'Consult my doctor');
  const search = useMutation({ mutationFn: () => (about ? doctorsOf(about.id) : ownDoctors()) });

  function choose(doctors: Doctor[]): void {
    const [first, second] = doctors;
    if (second) {
      void openMenu(
        doctors.map((doctor) => ({
          label: doctor.name,
          icon: <IcRoundMedicalServices />,
          onPress: () => conversation.start(doctor),
        })),
        label,
      );
    } else if (first) conversation.start(first);
    // Where a doctor is asked to follow her. It may be the page on which she has tapped.
    else if (about) {
      returnTo(`/family/${about.id}`);
      showMessageSnack(
        pickLocalized(
          "Aucun médecin de l'enfant à qui écrire ici : déclarez le pédiatre, ou prenez rendez-vous.",
          'No doctor of the child to write to here: declare the paediatrician, or book an appointment.',
        ),
      );
    } else void push('/choose-doctor');
  }

  const isOpening = search.isPending || conversation.asked !== undefined;
  return {
    label,
    isOpening,
    open: () => {
      if (!isOpening) search.mutate(undefined, { onSuccess: choose, onError: showErrorSnack });
    },
  };
}

export function OwnDoctorButton() {
  const { label, open, isOpening } = useOwnDoctor();
  return <OutlinedButton label={label} icon={<IcRoundMedicalServices />} busy={isOpening} onPress={open} />;
}
