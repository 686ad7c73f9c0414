import { useMutation, useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { beingHelped, cancellable } from '../../../contract/emergency';
import { useOnboardingState } from '../../core/account/onboarding';
import { mayOpen } from '../../core/navigation/page_stack';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { useSettled } from '../../core/ui/buttons/use_settled';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Card } from '../../core/ui/lists/card';
import { askForPlace } from './ask_for_place';
import { AlertTitle } from './earlier_alert';
import { type EmergencyAlert, isForSelf, leaveAlert, noteEndRead } from './emergency_alert';
import { findResponderConversation, openConversation } from './emergency_conversation';
import { EmergencyNumbers } from './emergency_numbers';
import {
  EmergencyService,
  type EmergencyTriggerResult,
  emergencyStatusProvider,
  hasLeft,
  isAwaited,
  isOver,
} from './emergency_service';
import {
  closedAdvice,
  emergencyCategories,
  emergencyStatusText,
  explainEmergency,
  lateAdvice,
  whichFacility,
} from './emergency_words';
import styles from './running_alert.module.css';

interface RunningAlertProps {
  alert: EmergencyAlert;
  result: EmergencyTriggerResult;
  /** Those of hers that may go on at the same time. */
  others: readonly ReactNode[];
  onStartAnew: (hasEnded: boolean) => void;
}

/** In milliseconds. Somebody whose phone has died on the way can't say that she won't come. */
const usualWait = 15 * 60_000;

/** What becomes of an alert that has arrived. */
export function RunningAlert({ alert, result, others, onStartAnew }: RunningAlertProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const isOnlyOne = others.length === 0;
  const { clientEventId, triedAt: sentAt, earlierConversations } = alert;
  const event = useQuery(emergencyStatusProvider(result.eventId));
  const status = event.data?.status ?? 'OPEN';
  const lastNews = format.time(new Date(event.dataUpdatedAt || sentAt));
  const hasEnded = isOver(status);
  useEffect(() => {
    // The application may be closed here, and opened again for another emergency.
    if (hasEnded) leaveAlert();
  }, [hasEnded]);
  const statusLine = useRef<HTMLHeadingElement>(null);
  // It takes the place of a form that was scrolled down to its button.
  useEffect(() => void statusLine.current?.scrollIntoView({ block: 'center' }), []);
  const isEndShown = hasLeft(status);
  useEffect(() => {
    if (isEndShown) noteEndRead(clientEventId);
  }, [isEndShown, clientEventId]);
  const newAlert = {
    danger: true,
    icon: <IcRoundEmergency />,
    label: pickLocalized('Nouvelle alerte', 'New alert'),
    onPress: () => onStartAnew(isEndShown),
  };
  return (
    <>
      <Card>
        {!isOnlyOne && <AlertTitle {...alert} />}
        {/* Said aloud as it changes; as a heading the sentence takes the focus of the button that has gone. */}
        <div role="status" className={styles.news}>
          <h2 ref={statusLine} className={styles.status}>
            {text(emergencyStatusText(result.respondersNotified, event.data, isForSelf(alert)))}
          </h2>
          {event.isError && (
            <p className={styles.age}>
              {pickLocalized(
                `Sans nouvelles depuis ${lastNews} (connexion ?). Appelez aussi les secours.`,
                `No news since ${lastNews} (connection?). Also call emergency services.`,
              )}
            </p>
          )}
          {isAwaited(status) && <WriteWhere alert={alert} />}
        </div>
        {status === 'HANDED_OVER' && <p>{text(whichFacility)}</p>}
        {(beingHelped.includes(status) || status === 'HANDED_OVER') && (
          <MessageButton earlierConversations={earlierConversations} isOnlyOne={isOnlyOne} />
        )}
        {isAwaited(status) && Number(serverNow()) - sentAt > usualWait && <p>{text(lateAdvice)}</p>}
        {(status === 'CLOSED' || status === 'ON_SITE') && <p>{text(closedAdvice)}</p>}
      </Card>
      {others}
      <EmergencyNumbers numbers={result.publicNumbers} />
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          "Tuvela alerte les professionnels inscrits et disponibles ; il ne garantit pas l'arrivée d'une ambulance ni d'un service extérieur.",
          'Tuvela alerts registered, available professionals; it does not guarantee an ambulance or any outside service.',
        )}
      </InfoNote>
      {cancellable.includes(status) && (
        <CancelButton
          eventId={result.eventId}
          about={isOnlyOne ? undefined : emergencyCategories.label(pickLocalized, alert.category)}
          onSettled={event.refetch}
        />
      )}
      {isEndShown && <PrimaryButton {...newAlert} />}
      {/* A responder who has pressed the wrong button would leave her with nobody. */}
      {status === 'ON_SITE' && <OutlinedButton {...newAlert} />}
    </>
  );
}

/** Whoever has taken the emergency must know where to go first. */
function WriteWhere({ alert }: Pick<RunningAlertProps, 'alert'>) {
  const { position, earlierConversations } = alert;
  const pickLocalized = usePickLocalized();
  const [isTold, setTold] = useState(position != null);
  const asking = useMutation({
    mutationFn: () => askForPlace(pickLocalized, alert),
    onSuccess: (text) => setTold(text !== undefined),
    // She can write it there too.
    onError: () => openConversation(findResponderConversation(earlierConversations)),
  });
  if (isTold) return null;
  return (
    <>
      <p>
        {pickLocalized(
          'Ce professionnel ne sait pas où vous êtes.',
          "This professional doesn't know where you are.",
        )}
      </p>
      <PrimaryButton
        label={pickLocalized('Écrire où je suis', 'Write where I am')}
        busy={asking.isPending}
        onPress={() => asking.mutate()}
      />
    </>
  );
}

/** Leads to whoever has taken the emergency. */
function MessageButton({
  earlierConversations,
  isOnlyOne,
}: Pick<EmergencyAlert, 'earlierConversations'> & { isOnlyOne: boolean }) {
  const pickLocalized = usePickLocalized();
  const { mutate, isPending } = useMutation({
    mutationFn: () => openConversation(findResponderConversation(earlierConversations, isOnlyOne)),
  });
  // This page opens before that is known after a reload.
  const isKnown = useOnboardingState() != null;
  // Whoever is still being checked would be taken away from there.
  if (!isKnown || !mayOpen('/connect')) return null;
  return (
    <TonalButton
      label={pickLocalized('Écrire ou appeler', 'Message or call')}
      busy={isPending}
      onPress={() => mutate()}
    />
  );
}

/** Whoever taps twice on the alert mustn't cancel it with the second tap. */
const untilPressable = 2_000;

interface CancelButtonProps {
  eventId: string;
  /** Which one, where others go on. */
  about: string | undefined;
  onSettled: () => Promise<unknown>;
}

function CancelButton({ eventId, about, onSettled }: CancelButtonProps) {
  const pickLocalized = usePickLocalized();
  const isPressable = useSettled(untilPressable);
  const label = pickLocalized("Annuler l'urgence", 'Cancel the emergency');
  // A phone that is held by a shaking hand, or put into a pocket, must not send the help away.
  const ask = () =>
    confirmAction({
      title: pickLocalized("Annuler l'urgence ?", 'Cancel the emergency?'),
      about,
      text: about
        ? pickLocalized(
            'Plus personne ne viendra pour cette urgence.',
            'Nobody will come for this one any more.',
          )
        : pickLocalized('Plus personne ne viendra vous aider.', 'Nobody will come to help you any more.'),
      confirmLabel: label,
      cancelLabel: pickLocalized("Garder l'alerte", 'Keep the alert'),
      danger: true,
      explain: explainEmergency,
      act: () => EmergencyService.cancelEmergencyRequest(eventId).finally(onSettled),
    });
  return <OutlinedButton danger label={label} disabled={!isPressable} onPress={() => void ask()} />;
}
