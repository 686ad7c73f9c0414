import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { callOff } from '../../features/emergency/call_off';
import { type EmergencyAlert, isForSelf, keepAlert } from '../../features/emergency/emergency_alert';
import {
  type EmergencyTriggerResult,
  emergencyStatusProvider,
  hasLeft,
} from '../../features/emergency/emergency_service';
import { emergencyStatusText, notYetCancelled } from '../../features/emergency/emergency_words';
import { PromptCard } from './prompt_card';

interface AlertCardProps {
  alert: EmergencyAlert;
}

/** The page reads it first, and opens with this one in place of the button for a new one. */
function open(alert: EmergencyAlert): void {
  void keepAlert(alert, true);
  void push('/emergency');
}

/** What becomes of a call for help whose page was left. */
export function RunningAlertCard({ alert }: AlertCardProps) {
  if (alert.isTakenBack) return <TakenBackCard alert={alert} />;
  return alert.result ? (
    <SentAlertCard alert={alert} result={alert.result} />
  ) : (
    <UnsentAlertCard alert={alert} />
  );
}

/** In milliseconds. On a slow line an answer may still arrive. */
const untilReadAgain = 3_000;

function useNewsOfAlert(): void {
  const holders = useQueryClient();
  useEffect(() => {
    const timer = setInterval(() => holders.invalidateQueries({ queryKey: ['kept_alert'] }), untilReadAgain);
    return () => clearInterval(timer);
  }, [holders]);
}

/** She wants nobody to come, and may have closed the application before the backend knew. */
function TakenBackCard({ alert }: AlertCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  useNewsOfAlert();
  useEffect(() => void callOff(alert).catch(() => {}), [alert]);
  return (
    <PromptCard
      icon={<IcRoundEmergency />}
      tone="red"
      title={pickLocalized("Votre alerte n'est pas encore annulée", "Your alert isn't cancelled yet")}
      subtitle={text(notYetCancelled)}
      onPress={() => void push('/emergency')}
    />
  );
}

/** The phone has heard of nobody who got it, and without its page it isn't sent again. */
function UnsentAlertCard({ alert }: AlertCardProps) {
  const pickLocalized = usePickLocalized();
  useNewsOfAlert();
  return (
    <PromptCard
      icon={<IcRoundEmergency />}
      tone="red"
      urgent
      title={
        alert.mayHaveArrived
          ? pickLocalized('Votre alerte est peut-être partie', 'Your alert may have gone out')
          : pickLocalized("Votre alerte n'est pas partie", 'Your alert has not gone out')
      }
      subtitle={
        alert.mayHaveArrived
          ? pickLocalized(
              'Appuyez ici pour en avoir la réponse. Elle ne partira pas deux fois.',
              "Press here to get its answer. It won't go out twice.",
            )
          : pickLocalized("Appuyez ici pour l'envoyer.", 'Press here to send it.')
      }
      onPress={() => open(alert)}
    />
  );
}

/** It stands there until she has read how it ended. */
function SentAlertCard({ alert, result }: AlertCardProps & { result: EmergencyTriggerResult }) {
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
      onPress={() => open(alert)}
    />
  );
}
