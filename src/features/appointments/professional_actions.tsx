import IcOutlineDescription from '~icons/ic/outline-description';
import IcRoundCancel from '~icons/ic/round-cancel';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundEventRepeat from '~icons/ic/round-event-repeat';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import { callAppRpc } from '../../core/backend/backend';
import { promptForNote } from '../../core/form/text_prompts';
import { push, pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { StatusChip } from '../../core/ui/facts/status_chip';
import { openAppointmentConversation } from '../connect/messages/connect_service';
import { useStartConversation } from '../connect/new_conversation/start_conversation';
import { type ActionsProps, AppointmentEntrance } from './appointment_actions';
import styles from './appointment_actions.module.css';
import { explainAppointmentChange, useAppointmentChange } from './appointment_changes';
import { hasBegun } from './appointments';
import { NewTimeDialog } from './new_time_dialog';

/** What a professional can do about an appointment of one of her patients. */
export function ProfessionalActions({ appointment, about }: ActionsProps) {
  const pickLocalized = usePickLocalized();
  const { isPending, run, change } = useAppointmentChange();
  const format = useFormat();
  const { id, status, mode, immediate, startsAt } = appointment;
  const conversation = useStartConversation(openAppointmentConversation);
  const isRequested = status === 'requested';
  const respondAppointment = (p_accept: boolean, p_reason: string | null) =>
    callAppRpc('respond_appointment', { p_appt: id, p_accept, p_reason });

  return (
    <div className={styles.actions}>
      {isRequested && (
        <>
          <PrimaryButton
            icon={<IcRoundCheck />}
            label={pickLocalized('Accepter', 'Accept')}
            busy={isPending}
            onPress={() =>
              run(
                () => respondAppointment(true, null),
                ['Accepté : le patient est prévenu.', 'Accepted: the patient is told.'],
              )
            }
          />
          <OutlinedButton
            icon={<IcRoundCancel />}
            label={pickLocalized('Refuser', 'Decline')}
            onPress={() =>
              promptForNote({
                keptAs: `refused appointment ${id}`,
                title: pickLocalized('Refuser', 'Decline'),
                about,
                label: pickLocalized('Motif (obligatoire)', 'Reason (required)'),
                required: true,
                send: (reason) =>
                  change(
                    () => respondAppointment(false, reason),
                    ['Refusé : le patient est prévenu.', 'Declined: the patient is told.'],
                    {
                      appointment,
                      leadsTo: { status: 'cancelled' },
                      text: pickLocalized(
                        `Rendez-vous du ${format.fullMoment(startsAt)} refusé : ${reason}`,
                        `Appointment on ${format.fullMoment(startsAt)} declined: ${reason}`,
                      ),
                    },
                  ),
                explain: explainAppointmentChange,
              })
            }
          />
        </>
      )}
      {((isRequested && !immediate) || status === 'accepted' || status === 'confirmed') && (
        <OutlinedButton
          icon={<IcRoundEventRepeat />}
          label={pickLocalized('Proposer une autre date', 'Suggest another date')}
          onPress={() => pushView(<NewTimeDialog appointment={appointment} about={about} />, 'dialog')}
        />
      )}
      {(status === 'accepted' || status === 'pending') && (
        <StatusChip
          tone="orange"
          icon={<IcRoundHourglassTop />}
          label={pickLocalized('En attente du patient', 'Waiting for the patient')}
        />
      )}
      <AppointmentEntrance appointment={appointment} />
      {status === 'confirmed' && mode === 'IN_PERSON' && hasBegun(appointment) && (
        <PrimaryButton
          label={pickLocalized('Terminer la consultation', 'End the consultation')}
          onPress={() => push(`/teleconsult/${encodeURIComponent(id)}`)}
        />
      )}
      {status === 'completed' && (
        <OutlinedButton
          icon={<IcOutlineDescription />}
          label={pickLocalized('Compte rendu', 'Report')}
          onPress={() => push(`/teleconsult/${encodeURIComponent(id)}`)}
        />
      )}
      {(status === 'accepted' || status === 'confirmed' || status === 'completed') && (
        <OutlinedButton
          icon={<IcRoundChatBubbleOutline />}
          label={pickLocalized('Écrire', 'Message')}
          busy={conversation.asked !== undefined}
          onPress={() => conversation.start(id)}
        />
      )}
    </div>
  );
}
