import { useQuery } from '@tanstack/react-query';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { type EmergencyAlert, isForSelf, keepAlert } from '../../features/emergency/emergency_alert';
import {
  type EmergencyTriggerResult,
  emergencyStatusProvider,
  hasLeft,
} from '../../features/emergency/emergency_service';
import { emergencyStatusText } from '../../features/emergency/emergency_words';
import { PromptCard } from './prompt_card';

interface RunningAlertCardProps {
  alert: EmergencyAlert;
  result: EmergencyTriggerResult;
}

/** What becomes of a call for help whose page was left, until she has read how it ended. */
export function RunningAlertCard({ alert, result }: RunningAlertCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const event = useQuery(emergencyStatusProvider(result.eventId)).data;
  const hasEnded = hasLeft(event?.status);
  if (event?.status === 'CANCELLED' || (hasEnded && alert.isEndRead)) return null;
  return (
    <PromptCard
      icon={<IcRoundEmergency />}
      tone="red"
      urgent
      // It may have ended since this phone last heard of it.
      title={
        event && !hasEnded
          ? pickLocalized('Votre urgence est en cours', 'Your emergency is under way')
          : pickLocalized('Votre dernière urgence', 'Your latest emergency')
      }
      subtitle={
        event
          ? text(emergencyStatusText(result.respondersNotified, event, isForSelf(alert)))
          : pickLocalized(
              'Pas encore de nouvelles. Appuyez ici pour la suivre.',
              'No news of it yet. Press here to follow it.',
            )
      }
      onPress={() => {
        // The page reads it first, and opens with this one in place of the button for a new one.
        void keepAlert(alert, true);
        void push('/emergency');
      }}
    />
  );
}
