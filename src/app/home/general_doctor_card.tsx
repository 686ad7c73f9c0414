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

let hasOpened = false;

/**
 * Whether the choice opens by itself now: once after each start of the application, as whoever puts it off isn't sent
 * there again, and never over a call, from which she comes back to this page.
 */
export function opensByItself(): boolean {
  if (hasOpened || currentCallId() != null) return false;
  hasOpened = true;
  return true;
}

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
  useEffect(() => {
    if (opensByItself()) void openChooseDoctorFromPrompt(holders);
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
