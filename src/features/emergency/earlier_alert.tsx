import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { Card } from '../../core/ui/lists/card';
import { type EmergencyAlert, isForSelf, noteEndRead } from './emergency_alert';
import { type EmergencyTriggerResult, emergencyStatusProvider, hasLeft } from './emergency_service';
import { closedAdvice, emergencyCategories, emergencyStatusText, notYetCancelled } from './emergency_words';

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
  /** For one that nobody has answered. */
  onTakeBack: () => void;
}

export function EarlierAlert(props: EarlierAlertProps) {
  const { alert } = props;
  if (alert.isTakenBack) return <TakenBackAlert alert={alert} />;
  return alert.result ? <SentAlert {...props} result={alert.result} /> : <UnsentAlert {...props} />;
}

/** The way out for whoever has found help meanwhile: the next alert would take this one along. */
export function TakeBackButton({ alert, onTakeBack }: Pick<EarlierAlertProps, 'alert' | 'onTakeBack'>) {
  const pickLocalized = usePickLocalized();
  const takeBack = async () => {
    const isSure = await confirmAction({
      title: pickLocalized('Ne plus envoyer cette alerte ?', 'Stop sending this alert?'),
      text: alert.mayHaveArrived
        ? pickLocalized(
            "Elle est peut-être déjà arrivée : elle sera annulée dès que le réseau répond. D'ici là, quelqu'un peut venir.",
            'It may have arrived already: it will be cancelled as soon as the network answers. Until then somebody may come.',
          )
        : pickLocalized('Personne ne viendra.', 'Nobody will come.'),
      confirmLabel: pickLocalized('Ne plus envoyer', 'Stop sending'),
      // "Annuler" would also mean the alert.
      cancelLabel: pickLocalized("Garder l'alerte", 'Keep the alert'),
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
      <p>
        {alert.mayHaveArrived
          ? pickLocalized(
              "Cette alerte est peut-être partie : le réseau n'a pas répondu.",
              'This alert may have gone out: the network has not answered.',
            )
          : pickLocalized("Cette alerte n'est pas encore partie.", 'This alert has not gone out yet.')}
      </p>
      <p>{pickLocalized('Une nouvelle alerte la fait partir aussi.', 'A new alert sends it too.')}</p>
      <TonalButton label={pickLocalized('Envoyer cette alerte', 'Send this alert')} onPress={onFollow} />
      <TakeBackButton alert={alert} onTakeBack={onTakeBack} />
    </Card>
  );
}

/** It stands there until the backend has confirmed that nobody comes. */
function TakenBackAlert({ alert }: Pick<EarlierAlertProps, 'alert'>) {
  const text = useWording();
  const told = useRef<HTMLDivElement>(null);
  // She was far below, where she has taken it back.
  useEffect(() => void told.current?.scrollIntoView({ block: 'center' }), []);
  return (
    <Card>
      <div ref={told} role="status">
        <AlertTitle {...alert} />
        <p>{text(notYetCancelled)}</p>
      </div>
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
