import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { Card } from '../../core/ui/lists/card';
import { type EmergencyTriggerResult, emergencyStatusProvider } from './emergency_service';
import { closedAdvice, emergencyStatusText } from './emergency_words';

interface EarlierAlertProps {
  result: EmergencyTriggerResult;
  onFollow: () => void;
}

/** Leads back to an emergency whose page was closed while it went on. */
export function EarlierAlert({ result, onFollow }: EarlierAlertProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const event = useQuery(emergencyStatusProvider(result.eventId)).data;
  const sentence = <p>{text(emergencyStatusText(result.respondersNotified, event))}</p>;
  // Whoever was on the way may have given up.
  if (event?.status === 'CLOSED') {
    return (
      <Card>
        {sentence}
        <p>{text(closedAdvice)}</p>
      </Card>
    );
  }
  if (event?.status === 'CANCELLED' || event?.status === 'HANDED_OVER') return null;
  return (
    <Card>
      {sentence}
      <TonalButton
        label={pickLocalized('Suivre cette urgence', 'Follow this emergency')}
        onPress={onFollow}
      />
    </Card>
  );
}
