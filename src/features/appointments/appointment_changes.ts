import { useMutation, useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../core/backend/backend';
import { failureSentence, refusalSentences } from '../../core/errors/refusal';
import { showMessageSnack } from '../../core/navigation/snack';
import { currentLanguage } from '../../core/text/language';
import { wordingIn } from '../../core/text/wording';
import { renewAppointments } from './appointments';

export const explainAppointmentChange = refusalSentences(
  {
    INVALID_APPOINTMENT_TRANSITION: [
      'Ce rendez-vous a changé entre-temps. Regardez où il en est dans la liste.',
      'This appointment has changed in the meantime. See where it stands in the list.',
    ],
  },
  failureSentence,
);

/** Calls an appointment off in the patient's name. */
export const cancelAppointment = (id: string): Promise<null> =>
  callAppRpc('cancel_appointment', {
    p_appt: id,
    p_reason: wordingIn(currentLanguage(), ['Annulé par le patient', 'Cancelled by the patient']),
  });

/**
 * Changes an appointment. The lists are read again also after a failure: the other side may have changed it, or only
 * the answer was lost.
 */
export function useAppointmentChange() {
  const holders = useQueryClient();
  const { mutate, mutateAsync, isPending } = useMutation({
    mutationFn: (change: () => Promise<unknown>) => change(),
    onSettled: () => renewAppointments(holders),
  });
  return {
    isPending,
    /** For a dialog, which tells the failure itself. */
    change: mutateAsync,
    /** For a button of a list. */
    run: (change: () => Promise<unknown>) =>
      mutate(change, {
        onError: (failure) =>
          showMessageSnack(wordingIn(currentLanguage(), explainAppointmentChange(failure))),
      }),
  };
}
