import { useMutation } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import { useActivePatientId, useRepresentedPatient } from '../../core/account/active_patient';
import { loadPatiently } from '../../core/navigation/lazy_page';
import { push } from '../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { loadAhead } from '../../core/platform/late_files';
import { isOffline } from '../../core/platform/network';
import { withTimeLimit } from '../../core/platform/time_limit';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { openMenu } from '../../core/ui/pages/menu_sheet';
import type { Doctor } from './write_to_doctor';

const longestWait = 15_000;
/** Then it is on this phone, or doesn't come: whoever has just read that she is in danger is told so at once. */
const longestWaitOffline = 1_000;

/** Few who see the button press it: how doctors are found comes behind the page. */
const loadDoctors = loadPatiently(() => import('./write_to_doctor'));

/** The way to the doctor who follows the patient: a conversation, in which she can also be called. */
function useOwnDoctor() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  const about = useRepresentedPatient();
  useEffect(() => loadAhead(loadDoctors), []);
  const label = about
    ? pickLocalized("Consulter le médecin de l'enfant", "Consult the child's doctor")
    : pickLocalized('Consulter mon médecin', 'Consult my doctor');
  const search = useMutation({
    mutationFn: async () => {
      const limit = isOffline() ? longestWaitOffline : longestWait;
      return (await withTimeLimit(loadDoctors(), limit)).findDoctors(about);
    },
  });
  const conversation = useMutation({
    mutationFn: async (doctor: Doctor) => (await loadDoctors()).writeTo(doctor, patientId ?? '', about),
  });

  const startDoctorConversation = (doctor: Doctor) =>
    conversation.mutate(doctor, {
      onSuccess: (id) => void push(`/connect/${encodeURIComponent(id)}`),
      onError: showErrorSnack,
    });

  function choose(doctors: Doctor[]): void {
    const [first, second] = doctors;
    if (second) {
      void openMenu(
        doctors.map((doctor) => ({
          label: doctor.name,
          icon: <IcRoundMedicalServices />,
          onPress: () => startDoctorConversation(doctor),
        })),
        label,
      );
    } else if (first) startDoctorConversation(first);
    // The child may have a fever now: whoever has to answer a request first would come too late.
    else if (about) {
      void push(`/consult-now?patient=${about.id}&acting`);
      showMessageSnack(
        pickLocalized(
          "Aucun médecin de l'enfant à qui écrire ici : cherchez-en un qui est joignable.",
          'No doctor of the child to write to here: look for one who is reachable.',
        ),
      );
    } else void push('/choose-doctor');
  }

  const isOpening = search.isPending || conversation.isPending;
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
