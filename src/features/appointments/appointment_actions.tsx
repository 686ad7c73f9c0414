import type { ReactNode } from 'react';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { openAppointmentConversation } from '../connect/messages/connect_service';
import { useStartConversation } from '../connect/new_conversation/start_conversation';
import styles from './appointment_actions.module.css';
import type { Appointment } from './appointments';

interface AppointmentActionsProps {
  appointment: Appointment;
  /** What only one side can do. */
  children: ReactNode;
}

/** What can be done about an appointment; once it is accepted, both sides can write to each other. */
export function AppointmentActions({ appointment: { id, status }, children }: AppointmentActionsProps) {
  const pickLocalized = usePickLocalized();
  const conversation = useStartConversation(openAppointmentConversation);
  return (
    <div className={styles.actions}>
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
