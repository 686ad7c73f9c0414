import IcOutlineFolderShared from '~icons/ic/outline-folder-shared';
import IcRoundCancel from '~icons/ic/round-cancel';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import IcRoundMoreVert from '~icons/ic/round-more-vert';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { locationInFamily } from '../../core/account/patient_location';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import type { PageAction } from '../../core/ui/pages/bar_button';
import { openMenu } from '../../core/ui/pages/menu_sheet';
import { Spinner } from '../../core/ui/pages/spinner';
import { openAppointmentConversation } from '../connect/messages/connect_service';
import { useStartConversation } from '../connect/new_conversation/start_conversation';
import type { ActionsProps } from './appointment_actions';
import { useCancelling } from './patient_actions';

/** What else a patient can do about an appointment; nothing about one that has been called off. */
export function PatientMenu({ appointment, about }: ActionsProps) {
  const pickLocalized = usePickLocalized();
  const conversation = useStartConversation(openAppointmentConversation);
  const askToCancel = useCancelling({ appointment, about });
  const { id, status, mode, patientId } = appointment;
  const isRemote = mode !== 'IN_PERSON';
  const entries: (PageAction | false)[] = [
    isRemote &&
      status === 'confirmed' && {
        label: pickLocalized('Téléconsultation', 'Teleconsultation'),
        icon: <IcRoundVideocam />,
        onPress: () => void push(`/teleconsult/${encodeURIComponent(id)}`),
      },
    isRemote &&
      status === 'completed' && {
        label: 'Consultations',
        icon: <IcOutlineFolderShared />,
        onPress: () => void push(locationInFamily('/records/consultations', patientId)),
      },
    ['accepted', 'confirmed', 'completed'].includes(status) && {
      label: pickLocalized('Écrire', 'Message'),
      icon: <IcRoundChatBubbleOutline />,
      onPress: () => conversation.start(id),
    },
    ['requested', 'pending', 'accepted', 'confirmed'].includes(status) && {
      label: pickLocalized('Annuler', 'Cancel'),
      icon: <IcRoundCancel />,
      onPress: askToCancel,
    },
  ];
  const offered = entries.filter((entry) => entry !== false);
  if (offered.length === 0) return null;
  return (
    <IconButton
      label="Menu"
      icon={conversation.asked === undefined ? <IcRoundMoreVert /> : <Spinner />}
      onPress={() => void openMenu(offered, about)}
    />
  );
}
