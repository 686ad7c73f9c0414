import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import { opensBefore } from '../../../contract/appointments';
import { sessionProvider } from '../../core/account/session';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { TextButton } from '../../core/ui/buttons/text_button';
import { openAppointmentConversation } from '../connect/messages/connect_service';
import { useStartConversation } from '../connect/new_conversation/start_conversation';
import {
  type UpcomingConsultation,
  upcomingConsultationsProvider,
} from '../teleconsultation/upcoming_consultations';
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

/** In milliseconds. */
const shortestPause = 30_000;
const longestPause = 3_600_000;

/** The backend says when a consultation opens, and no longer names it once it is too late. */
function Entrance({ id, practitionerUserId, startsAt }: Appointment) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const userId = sessionProvider((session) => session.userId);
  const opensAt = startsAt.getTime() - opensBefore * 60_000;
  const isThis = (each: UpcomingConsultation) => each.id === id;
  const { data: upcoming } = useQuery({
    ...upcomingConsultationsProvider,
    // Whoever waits here is let in when it opens.
    refetchInterval: ({ state: { data } }) =>
      data?.find(isThis)?.isOpen === false &&
      Math.min(Math.max(opensAt - serverNow().getTime(), shortestPause), longestPause),
  });
  const consultation = upcoming?.find(isThis);
  if (upcoming && !consultation) return null;
  const iAmDoctor = practitionerUserId === userId;
  if (consultation && !consultation.isOpen) {
    const time = format.time(new Date(opensAt));
    return (
      <p className={styles.opening}>
        {iAmDoctor
          ? pickLocalized(`À démarrer à partir de ${time}`, `Can be started from ${time}`)
          : pickLocalized(`À rejoindre à partir de ${time}`, `Can be joined from ${time}`)}
      </p>
    );
  }
  return <ConsultationEntrance appointmentId={id} isOpen iAmDoctor={iAmDoctor} />;
}
