import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import IcRoundBolt from '~icons/ic/round-bolt';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import { push } from '../../core/navigation/page_stack';
import { withTimeLimit } from '../../core/platform/time_limit';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { generalDoctorStatusProvider } from '../care_team/general_doctor';
import styles from './book_or_consult_buttons.module.css';

type Destination = '/appointment-book' | '/consult-now';

const longestWait = 5_000;

/** Whether a patient has a general doctor, or has asked one; when nobody can tell, she isn't held up. */
async function isGeneralDoctorChosen(holders: QueryClient): Promise<boolean> {
  try {
    const asked = holders.fetchQuery({ ...generalDoctorStatusProvider, staleTime: 0 });
    const { patient, active, pending } = await withTimeLimit(asked, longestWait);
    return !patient || active || pending;
  } catch {
    return true;
  }
}

/** Leads to a doctor, once the patient has chosen a general one. */
export function useWayToDoctor() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const check = useMutation({ mutationFn: (_to: Destination) => isGeneralDoctorChosen(holders) });

  async function askForGeneralDoctor() {
    const choosesNow = await confirmAction({
      title: pickLocalized('Choisissez votre médecin généraliste', 'Choose your general doctor'),
      text: pickLocalized(
        "Avant votre première consultation, choisissez votre médecin généraliste dans la liste. Il suivra votre dossier. En cas d'urgence, utilisez le bouton Urgence.",
        'Before your first consultation, choose your general doctor from the list. They will follow your record. In an emergency, use the Emergency button.',
      ),
      cancelLabel: pickLocalized('Plus tard', 'Later'),
      confirmLabel: pickLocalized('Choisir maintenant', 'Choose now'),
    });
    if (choosesNow) void push('/choose-doctor');
  }

  return {
    go: (to: Destination) =>
      check.mutate(to, { onSuccess: (isChosen) => void (isChosen ? push(to) : askForGeneralDoctor()) }),
    isChecking: (to: Destination) => check.isPending && check.variables === to,
  };
}

/** The two ways to a doctor: on a day that suits, or right now. */
export function BookOrConsultButtons() {
  const pickLocalized = usePickLocalized();
  const { go, isChecking } = useWayToDoctor();
  return (
    <div className={styles.ways}>
      <PrimaryButton
        icon={<IcRoundEventAvailable />}
        label={pickLocalized('Prendre rendez-vous', 'Book')}
        busy={isChecking('/appointment-book')}
        onPress={() => go('/appointment-book')}
      />
      <OutlinedButton
        icon={<IcRoundBolt />}
        label={pickLocalized('Consultation immédiate', 'Consult now')}
        busy={isChecking('/consult-now')}
        onPress={() => go('/consult-now')}
      />
    </div>
  );
}
