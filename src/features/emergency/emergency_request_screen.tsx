import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import IcRoundEmergency from '~icons/ic/round-emergency';
import type { EmergencyCategory } from '../../../contract/emergency';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { useOnboardingState } from '../../core/account/onboarding';
import { openEmergenciesProvider } from '../../core/account/open_emergencies';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { usePage, useWhileOpen } from '../../core/navigation/page_context';
import { keepOpen } from '../../core/navigation/page_stack';
import { knownEmergencyNumbers } from '../../core/platform/emergency_numbers';
import { keepPositionReady } from '../../core/platform/location';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { EmergencyCallButtons } from '../../core/ui/buttons/emergency_call_buttons';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { SwitchRow } from '../../core/ui/fields/switch_row';
import { HeldHeight } from '../../core/ui/lists/held_height';
import { ListRow } from '../../core/ui/lists/list_row';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { AlertSender } from './alert_sender';
import { EarlierAlert, TakeBackButton } from './earlier_alert';
import {
  choicesForChild,
  choicesInPregnancy,
  type EmergencyAlert,
  firstChoices,
  isForSelf,
  mayStillGoOut,
} from './emergency_alert';
import { EmergencyNumbers } from './emergency_numbers';
import styles from './emergency_request_screen.module.css';
import { emergencyCategories } from './emergency_words';
import { RunningAlert } from './running_alert';

const categories = Object.keys(emergencyCategories.options) as EmergencyCategory[];

/** Nobody has seen the button and pressed it within this time, in milliseconds. */
const quickestPress = 200;

interface EmergencyRequestScreenProps {
  /** She comes from what is about a child, or about her pregnancy. */
  isForChild: boolean;
  isPregnant: boolean;
}

/** One press alerts the professionals who are near. Nothing stands between the person and that. */
export function EmergencyRequestScreen({ isForChild, isPregnant }: EmergencyRequestScreenProps) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const [sender] = useState(
    () =>
      new AlertSender(isForChild ? choicesForChild : isPregnant ? choicesInPregnancy : firstChoices, page),
  );
  const { alerts, shownId } = useStore(sender.state);
  useWhileOpen(() => sender.start());
  useWhileOpen(() => keepOpen(page));
  const shown = alerts.find(({ clientEventId }) => clientEventId === shownId);
  const others = alerts
    .filter((each) => each !== shown)
    .map((each) => (
      <EarlierAlert
        key={each.clientEventId}
        alert={each}
        onFollow={() => sender.follow(each)}
        onTakeBack={() => sender.takeBack(each)}
      />
    ));
  return (
    <SimplePage title={pickLocalized('Urgence', 'Emergency')}>
      {shown?.result ? (
        <RunningAlert
          key={shown.clientEventId}
          alert={shown}
          result={shown.result}
          others={others}
          onStartAnew={(hasEnded) => sender.startAnew(hasEnded)}
        />
      ) : (
        <>
          {others}
          {!shown && <RaisedElsewhere known={alerts} onFollow={(alert) => sender.follow(alert)} />}
          <AlertForm sender={sender} alert={shown} />
        </>
      )}
    </SimplePage>
  );
}

interface RaisedElsewhereProps {
  known: readonly EmergencyAlert[];
  onFollow: (alert: EmergencyAlert) => void;
}

/** The way to what goes on already, for somebody who has called for help on another phone. */
function RaisedElsewhere({ known, onFollow }: RaisedElsewhereProps) {
  const pickLocalized = usePickLocalized();
  const isPatient = useOnboardingState()?.isPatient;
  // Those that she has taken as a responder, on whatever phone, aren't hers.
  const worklist = useQuery({ ...professionalWorklistProvider, enabled: isPatient === false }).data;
  const taken = isPatient ? [] : worklist?.map(({ itemId }) => itemId);
  const { data: open = [] } = useQuery(openEmergenciesProvider);
  const others = [...known.map(({ result }) => result?.eventId), ...(taken ?? [])];
  const eventId = taken && open.find((id) => !others.includes(id));
  if (!eventId) return null;
  const result = { eventId, respondersNotified: 0, publicNumbers: [...knownEmergencyNumbers()] };
  const follow = () =>
    onFollow({
      ...firstChoices,
      clientEventId: eventId,
      triedAt: Number(serverNow()),
      position: null,
      result,
      earlierConversations: [],
    });
  return (
    <ListRow
      leading={<IcRoundEmergency />}
      tone="red"
      title={pickLocalized('Une urgence est déjà en cours', 'An emergency is already under way')}
      subtitle={pickLocalized('Appuyez ici pour la suivre.', 'Press here to follow it.')}
      onPress={follow}
    />
  );
}

interface AlertFormProps {
  sender: AlertSender;
  /** The one that hasn't arrived; none until she has pressed. */
  alert: EmergencyAlert | undefined;
}

function AlertForm({ sender, alert }: AlertFormProps) {
  const pickLocalized = usePickLocalized();
  const { choices: first, goingOut, isPressed, isLocating } = useStore(sender.state);
  const choices = alert ?? first;
  const sending = alert && goingOut[alert.clientEventId];
  const hasFailed = alert !== undefined && sending !== 'pressed';
  const { shareLocation } = choices;
  // After a reload that comes later than this page, which asks for nothing itself.
  const isMan = useQuery({ ...homeSummaryProvider, enabled: false }).data?.sex === 'MALE';
  useEffect(() => {
    if (shareLocation) return keepPositionReady();
  }, [shareLocation]);
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  useEffect(() => {
    shownAt.current = performance.now();
  }, []);

  // On a slow phone people press "Urgence" again, and the second press would meet this button.
  const press = () => {
    if (performance.now() - shownAt.current >= quickestPress) void sender.submitEmergencyRequest();
  };
  return (
    <>
      <p>
        {pickLocalized(
          "Les professionnels disponibles près de vous seront alertés. Aucune pièce d'identité ni aucun paiement n'est demandé. En danger immédiat, appelez aussi les secours.",
          'Available professionals near you will be alerted. No ID or payment is required. In immediate danger, also call emergency services.',
        )}
      </p>
      <EmergencyCallButtons />
      <ChoiceChips<EmergencyCategory>
        label={pickLocalized("Type d'urgence", 'Type of emergency')}
        isLabelHidden
        options={categories.map((value) => ({
          value,
          label: emergencyCategories.label(pickLocalized, value),
          icon: emergencyCategories.icon(value),
        }))}
        value={choices.category}
        // A father calls for the mother: those who come mustn't read his record as hers.
        onChange={(category) =>
          sender.choose({ category, ...(isMan && category === 'OBSTETRIC' && { forSelf: false }) })
        }
      />
      <SwitchRow
        label={pickLocalized("C'est pour moi", 'It is for me')}
        checked={isForSelf(choices)}
        onChange={(forSelf) => sender.choose({ forSelf })}
      />
      <SwitchRow
        label={pickLocalized(
          'Partager ma position pour cette urgence',
          'Share my location for this emergency',
        )}
        description={
          <>
            {pickLocalized(
              'Utilisée seulement pour trouver les répondants les plus proches de cette urgence.',
              'Used only to find the responders closest to this emergency.',
            )}{' '}
            <span>{pickLocalized('Celui qui vient la reçoit aussi.', 'Whoever comes gets it too.')}</span>
          </>
        }
        checked={shareLocation}
        onChange={(shareLocation) => sender.choose({ shareLocation })}
      />
      <div className={styles.trigger}>
        <PrimaryButton
          danger
          huge
          icon={<IcRoundEmergency />}
          label={pickLocalized("Déclencher l'urgence", 'Trigger emergency')}
          busy={isPressed || sending !== undefined}
          doing={
            isLocating
              ? pickLocalized('Recherche de votre position…', 'Looking for your position…')
              : undefined
          }
          onPress={press}
        />
      </div>
      {/* The next tap of a shaking hand must meet the same button, and no choice above it. */}
      <HeldHeight isHeld={sending === 'pressed'}>
        {hasFailed && <FailedAlert alert={alert} onTakeBack={() => sender.takeBack(alert)} />}
      </HeldHeight>
    </>
  );
}

interface FailedAlertProps {
  alert: EmergencyAlert;
  onTakeBack: () => void;
}

/** Below the button. What it says comes into sight, and leaves room for the form, which may be what has to change. */
function FailedAlert({ alert, onTakeBack }: FailedAlertProps) {
  const pickLocalized = usePickLocalized();
  const banner = useRef<HTMLDivElement>(null);
  useEffect(() => {
    banner.current?.scrollIntoView({ block: 'nearest' });
  }, []);
  return (
    <div className={styles.failed}>
      <div ref={banner}>
        <ErrorBanner
          message={pickLocalized(
            "L'alerte n'a pas pu être envoyée (connexion ?). Appelez les secours et réessayez : un nouvel essai n'enverra pas de doublon.",
            'The alert could not be sent (connection?). Call emergency services and try again: retrying will not send a duplicate.',
          )}
        />
      </div>
      <EmergencyNumbers numbers={knownEmergencyNumbers()} />
      {mayStillGoOut(alert) && (
        <>
          <p>
            {pickLocalized(
              "Gardez cette page ouverte : l'alerte part d'elle-même dès que le réseau revient.",
              'Keep this page open: the alert is sent by itself as soon as the network is back.',
            )}
          </p>
          <TakeBackButton alert={alert} onTakeBack={onTakeBack} />
        </>
      )}
    </div>
  );
}
