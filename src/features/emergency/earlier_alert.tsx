import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { Card } from '../../core/ui/lists/card';
import { type EmergencyAlert, isForSelf, noteEndRead } from './emergency_alert';
import { type EmergencyTriggerResult, emergencyStatusProvider, hasLeft } from './emergency_service';
import { closedAdvice, emergencyCategories, emergencyStatusText } from './emergency_words';

/** Which of several it is. */
export function AlertTitle({ category, triedAt }: Pick<EmergencyAlert, 'category' | 'triedAt'>) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <strong>
      {emergencyCategories.label(pickLocalized, category)} · {format.moment(new Date(triedAt))}
    </strong>
  );
}

interface EarlierAlertProps {
  alert: EmergencyAlert;
  onFollow: () => void;
  /** For one that hasn't gone out. */
  onTakeBack: () => void;
}

export const EarlierAlert = (props: EarlierAlertProps) =>
  props.alert.result ? <SentAlert {...props} result={props.alert.result} /> : <UnsentAlert {...props} />;

/** The way out for whoever has found help meanwhile: the next alert would take this one along. */
export function TakeBackButton({ onTakeBack }: Pick<EarlierAlertProps, 'onTakeBack'>) {
  const pickLocalized = usePickLocalized();
  const takeBack = async () => {
    const isSure = await confirmAction({
      title: pickLocalized('Ne plus envoyer cette alerte ?', 'Stop sending this alert?'),
      text: pickLocalized('Personne ne viendra.', 'Nobody will come.'),
      confirmLabel: pickLocalized('Ne plus envoyer', 'Stop sending'),
      danger: true,
    });
    if (isSure) onTakeBack();
  };
  return (
    <TextButton label={pickLocalized('Ne plus envoyer', 'Stop sending')} onPress={() => void takeBack()} />
  );
}

function UnsentAlert({ alert, onFollow, onTakeBack }: EarlierAlertProps) {
  const pickLocalized = usePickLocalized();
  return (
    <Card>
      <AlertTitle {...alert} />
      <p>{pickLocalized("Cette alerte n'est pas encore partie.", 'This alert has not gone out yet.')}</p>
      <TonalButton label={pickLocalized('Envoyer cette alerte', 'Send this alert')} onPress={onFollow} />
      <TakeBackButton onTakeBack={onTakeBack} />
    </Card>
  );
}

/** Leads back to an emergency whose page was closed while it went on, and tells how it has ended meanwhile. */
function SentAlert({ alert, result, onFollow }: EarlierAlertProps & { result: EmergencyTriggerResult }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const event = useQuery(emergencyStatusProvider(result.eventId)).data;
  const { clientEventId } = alert;
  const isEndShown = hasLeft(event?.status);
  useEffect(() => {
    if (isEndShown) noteEndRead(clientEventId);
  }, [isEndShown, clientEventId]);
  if (event?.status === 'CANCELLED') return null;
  return (
    <Card>
      <AlertTitle {...alert} />
      <p>{text(emergencyStatusText(result.respondersNotified, event, isForSelf(alert)))}</p>
      {/* Whoever was on the way may have given up. */}
      {event?.status === 'CLOSED' ? (
        <p>{text(closedAdvice)}</p>
      ) : (
        <TonalButton
          label={pickLocalized('Suivre cette urgence', 'Follow this emergency')}
          onPress={onFollow}
        />
      )}
    </Card>
  );
}
