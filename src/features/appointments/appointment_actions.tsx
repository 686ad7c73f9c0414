import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import { opensBefore } from '../../../contract/appointments';
import { sessionProvider } from '../../core/account/session';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { TextButton } from '../../core/ui/buttons/text_button';
import { openAppointmentConversation } from '../connect/messages/connect_service';
import { useStartConversation } from '../connect/new_conversation/start_conversation';
import { upcomingConsultationsProvider } from '../teleconsultation/upcoming_consultations';
import styles from './appointment_actions.module.css';
import type { Appointment } from './appointments';
import { ConsultationEntrance } from './consultation_entrance';

/** What each side's actions are told of an appointment. */
export interface ActionsProps {
  appointment: Appointment;
  /** Who and when, for questions that cover the card. */
  about: string;
}

interface AppointmentActionsProps {
  appointment: Appointment;
  /** What only one side can do. */
  children: ReactNode;
}

/** What can be done about an appointment; once it is accepted, both sides can write to each other. */
export function AppointmentActions({ appointment, children }: AppointmentActionsProps) {
  const { id, status, mode } = appointment;
  const pickLocalized = usePickLocalized();
  const conversation = useStartConversation(openAppointmentConversation);
  return (
    <div className={styles.actions}>
      {status === 'confirmed' && mode !== 'IN_PERSON' && <Entrance {...appointment} />}
      {children}
      {(status === 'accepted' || status === 'confirmed' || status === 'completed') && (
        <TextButton
          icon={<IcRoundChatBubbleOutline />}
          label={pickLocalized('Écrire', 'Message')}
          busy={conversation.asked !== undefined}
          onPress={() => conversation.start(id)}
        />
      )}
    </div>
  );
}

/** The backend says when a consultation opens, and no longer names it once it is too late. */
function Entrance({ id, practitionerUserId, startsAt }: Appointment) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const userId = sessionProvider((session) => session.userId);
  const { data: upcoming } = useQuery({ ...upcomingConsultationsProvider, refetchInterval: false });
  const consultation = upcoming?.find((each) => each.id === id);
  if (upcoming && !consultation) return null;
  const iAmDoctor = practitionerUserId === userId;
  if (consultation && !consultation.isOpen) {
    const opensAt = format.time(new Date(startsAt.getTime() - opensBefore * 60_000));
    return (
      <p className={styles.opening}>
        {iAmDoctor
          ? pickLocalized(`À démarrer à partir de ${opensAt}`, `Can be started from ${opensAt}`)
          : pickLocalized(`À rejoindre à partir de ${opensAt}`, `Can be joined from ${opensAt}`)}
      </p>
    );
  }
  return <ConsultationEntrance appointmentId={id} isOpen iAmDoctor={iAmDoctor} />;
}
