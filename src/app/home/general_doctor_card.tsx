import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import { push } from '../../core/navigation/page_stack';
import { currentCallId } from '../../core/platform/current_call';
import { usePickLocalized } from '../../core/text/language';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { generalDoctorStatusProvider } from '../../features/care_team/general_doctor';
import { PromptCard } from './prompt_card';

/** The choice opens by itself once after each start of the application; whoever puts it off isn't sent there again. */
let isDecided = false;

async function openChooseDoctorFromPrompt(holders: QueryClient): Promise<void> {
  await push('/choose-doctor');
  await holders.invalidateQueries(generalDoctorStatusProvider);
}

/** Reminds a patient of the general doctor without whom no consultation begins. */
export function GeneralDoctorCard() {
  const read = useQuery(generalDoctorStatusProvider);
  const { patient, active, pending } = read.data ?? { patient: false, active: false, pending: false };
  return (
    <KeptRoom of={read} name="general_doctor">
      {patient && !active && (pending ? <RequestSent /> : <ChoosePrompt />)}
    </KeptRoom>
  );
}

function ChoosePrompt() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  // Whoever is called comes back to this page, and is sent there then.
  useEffect(() => {
    if (isDecided || currentCallId() !== null) return;
    isDecided = true;
    void openChooseDoctorFromPrompt(holders);
  }, [holders]);

  return (
    <PromptCard
      urgent
      icon={<IcRoundMedicalServices />}
      tone="orange"
      title={pickLocalized(
        'Choisissez votre médecin généraliste (obligatoire)',
        'Choose your general doctor (required)',
      )}
      subtitle={pickLocalized(
        'Nécessaire avant votre première consultation.',
        'Required before your first consultation.',
      )}
      onPress={() => openChooseDoctorFromPrompt(holders)}
    />
  );
}

function RequestSent() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <PromptCard
      icon={<IcRoundHourglassTop />}
      tone="blue"
      title={pickLocalized('Médecin généraliste : demande envoyée', 'General doctor: request sent')}
      subtitle={pickLocalized('En attente de la réponse du médecin.', "Waiting for the doctor's answer.")}
      onPress={() => openChooseDoctorFromPrompt(holders)}
    />
  );
}
