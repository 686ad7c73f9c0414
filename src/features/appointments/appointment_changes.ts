import { useMutation, useQueryClient } from '@tanstack/react-query';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { failureSentence, Refusal, refusalSentences, refusalText } from '../../core/errors/refusal';
import { showMessageSnack } from '../../core/navigation/snack';
import { currentLanguage, type PickLocalized } from '../../core/text/language';
import type { Format } from '../../core/text/use_format';
import { type Wording, wordingIn } from '../../core/text/wording';
import { actAndWrite } from '../connect/messages/act_and_write';
import { openAppointmentConversation } from '../connect/messages/connect_service';
import { type Appointment, renewAppointments } from './appointments';

export const explainAppointmentChange = refusalSentences(
  {
    INVALID_APPOINTMENT_TRANSITION: [
      'Ce rendez-vous a changé entre-temps. Regardez où il en est dans la liste.',
      'This appointment has changed in the meantime. See where it stands in the list.',
    ],
  },
  failureSentence,
);

/** Only what stands as she has read it is changed: her doctor or the other parent may have done so since. */
async function mustBeAsShown({ id, status, startsAt, mode }: Appointment): Promise<void> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('appointments')
    .select('status, starts_at, mode')
    .eq('id', id)
    .throwOnError();
  const isAsShown = data.every(
    (row) => row.status === status && Date.parse(row.starts_at) === startsAt.getTime() && row.mode === mode,
  );
  if (!isAsShown) throw new Refusal('INVALID_APPOINTMENT_TRANSITION');
}

/** Calls an appointment off in the patient's name. */
export async function cancelAppointment(appointment: Appointment): Promise<null> {
  await mustBeAsShown(appointment);
  return callAppRpc('cancel_appointment', {
    p_appt: appointment.id,
    p_reason: wordingIn(currentLanguage(), ['Annulé par le patient', 'Cancelled by the patient']),
  });
}

export async function confirmAppointment(appointment: Appointment): Promise<null> {
  await mustBeAsShown(appointment);
  return callAppRpc('confirm_appointment', { p_appt: appointment.id });
}

interface Change {
  act: () => Promise<unknown>;
  /** The appointment moves to another place of the list: this tells what has become of it. */
  done: Wording;
  /** What the backend tells the other side in no other way; they read it in the appointment's conversation. */
  words?: Words;
}

interface Words {
  appointment: Pick<Appointment, 'id'>;
  text: string;
  /** How it then stands. */
  leadsTo: Partial<Pick<Appointment, 'status' | 'startsAt'>>;
}

/** What the doctor reads whose patient doesn't come. */
export const wordsOfCancelling = (
  pickLocalized: PickLocalized,
  format: Format,
  appointment: Appointment,
): Words => ({
  appointment,
  leadsTo: { status: 'cancelled' },
  text: appointment.immediate
    ? pickLocalized(
        "J'ai annulé ma demande de consultation immédiate.",
        'I have cancelled my request for an immediate consultation.',
      )
    : pickLocalized(
        `J'ai annulé le rendez-vous du ${format.fullMoment(appointment.startsAt)}.`,
        `I have cancelled the appointment on ${format.fullMoment(appointment.startsAt)}.`,
      ),
});

const unheard: Wording = [
  "Votre message n'est pas arrivé : appelez pour le dire.",
  "Your message didn't arrive: call to say it.",
];

async function standsAs({ appointment, leadsTo }: Words): Promise<boolean> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('appointments')
    .select('status, starts_at')
    .eq('id', appointment.id)
    .single()
    .throwOnError();
  const { status = data.status, startsAt = new Date(data.starts_at) } = leadsTo;
  return data.status === status && Date.parse(data.starts_at) === startsAt.getTime();
}

async function makeChange({ act, words }: Change): Promise<boolean> {
  if (!words) {
    await act();
    return true;
  }
  return actAndWrite({
    openConversation: () => openAppointmentConversation(words.appointment.id),
    text: words.text,
    // When only the answer to an earlier try was lost, the words still have to go.
    act: () =>
      act().catch(async (failure) => {
        const isRefused = refusalText(failure).includes('INVALID_APPOINTMENT_TRANSITION');
        if (!isRefused || !(await standsAs(words))) throw failure;
      }),
  });
}

/**
 * Changes an appointment. The lists are read again also after a failure: the other side may have changed it, or only
 * the answer was lost.
 */
export function useAppointmentChange() {
  const holders = useQueryClient();
  const { mutate, mutateAsync, isPending } = useMutation({
    mutationFn: makeChange,
    onSuccess: (isHeard, { done }) =>
      showMessageSnack(
        [done, ...(isHeard ? [] : [unheard])].map((each) => wordingIn(currentLanguage(), each)).join(' '),
      ),
    onSettled: () => renewAppointments(holders),
  });
  return {
    isPending,
    /** For a dialog, which tells the failure itself. */
    change: (act: Change['act'], done: Wording, words?: Words) => mutateAsync({ act, done, words }),
    /** For a button of a list. */
    run: (act: Change['act'], done: Wording) =>
      mutate(
        { act, done },
        {
          onError: (failure) =>
            showMessageSnack(wordingIn(currentLanguage(), explainAppointmentChange(failure))),
        },
      ),
  };
}
