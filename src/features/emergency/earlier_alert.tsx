import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { Card } from '../../core/ui/lists/card';
import { type EmergencyTriggerResult, emergencyStatusProvider, isOver } from './emergency_service';
import { emergencyStatusText } from './emergency_words';

interface EarlierAlertProps {
  result: EmergencyTriggerResult;
  onFollow: () => void;
}

/** Leads back to an emergency whose page was closed while it went on. */
export function EarlierAlert({ result, onFollow }: EarlierAlertProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const event = useQuery(emergencyStatusProvider(result.eventId)).data;
  if (isOver(event?.status) || event?.status === 'HANDED_OVER') return null;
  return (
    <Card>
      <p>{text(emergencyStatusText(result.respondersNotified, event))}</p>
      <TonalButton
        label={pickLocalized('Suivre cette urgence', 'Follow this emergency')}
        onPress={onFollow}
      />
    </Card>
  );
}
