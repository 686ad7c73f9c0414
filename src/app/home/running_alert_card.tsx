import { useQuery } from '@tanstack/react-query';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import type { EmergencyTriggerResult } from '../../features/emergency/emergency_service';
import { emergencyStatusProvider } from '../../features/emergency/emergency_service';
import { emergencyStatusText } from '../../features/emergency/emergency_words';
import { PromptCard } from './prompt_card';

const hasEnded = ['HANDED_OVER', 'CLOSED', 'CANCELLED'];

/** What becomes of a call for help whose page was left. */
export function RunningAlertCard({ result }: { result: EmergencyTriggerResult }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const event = useQuery(emergencyStatusProvider(result.eventId)).data;
  if (event && hasEnded.includes(event.status)) return null;
  return (
    <PromptCard
      icon={<IcRoundEmergency />}
      tone="red"
      urgent
      // It may have ended since this phone last heard of it.
      title={
        event
          ? pickLocalized('Votre urgence est en cours', 'Your emergency is under way')
          : pickLocalized('Votre dernière urgence', 'Your latest emergency')
      }
      subtitle={
        event
          ? text(emergencyStatusText(result.respondersNotified, event))
          : pickLocalized(
              'Pas encore de nouvelles. Appuyez ici pour la suivre.',
              'No news of it yet. Press here to follow it.',
            )
      }
      onPress={() => push('/emergency')}
    />
  );
}
