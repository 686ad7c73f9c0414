import { useEffect, useRef } from 'react';
import IcRoundEmergency from '~icons/ic/round-emergency';
import type { EmergencyCategory } from '../../../contract/emergency';
import { knownEmergencyNumbers } from '../../core/platform/emergency_numbers';
import { usePickLocalized } from '../../core/text/language';
import { EmergencyCallButtons } from '../../core/ui/buttons/emergency_call_buttons';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { SwitchRow } from '../../core/ui/fields/switch_row';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { EarlierAlert, TakeBackButton } from './earlier_alert';
import { choicesForChild, choicesInPregnancy, firstChoices, isForSelf } from './emergency_alert';
import { EmergencyNumbers } from './emergency_numbers';
import { emergencyCategories } from './emergency_words';
import { RunningAlert } from './running_alert';
import { useEmergencyAlert } from './use_emergency_alert';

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
  const alert = useEmergencyAlert(
    isForChild ? choicesForChild : isPregnant ? choicesInPregnancy : firstChoices,
  );
  const { shown, follow } = alert;
  const others = alert.others.map((each) => (
    <EarlierAlert
      key={each.clientEventId}
      alert={each}
      onFollow={() => follow(each)}
      onTakeBack={() => alert.takeBack(each)}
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
          onStartAnew={alert.startAnew}
        />
      ) : (
        <>
          {others}
          <AlertForm {...alert} />
        </>
      )}
    </SimplePage>
  );
}

function AlertForm(alert: ReturnType<typeof useEmergencyAlert>) {
  const pickLocalized = usePickLocalized();
  const { choices, choose, shown } = alert;
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  useEffect(() => {
    shownAt.current = performance.now();
  }, []);

  // On a slow phone people press "Urgence" again, and the second press would meet this button.
  const press = () => {
    if (performance.now() - shownAt.current >= quickestPress) void alert.submitEmergencyRequest();
  };
  return (
    <>
      <p>
        {pickLocalized(
          "Les professionnels disponibles près de vous seront alertés. Aucune pièce d'identité ni aucun paiement n'est demandé. En danger immédiat, appelez aussi les secours.",
          'Available professionals near you will be alerted. No ID or payment is required. In immediate danger, also call emergency services.',
        )}
      </p>
      {!alert.sendFailed && <EmergencyCallButtons />}
      <ChoiceChips<EmergencyCategory>
        label={pickLocalized("Type d'urgence", 'Type of emergency')}
        isLabelHidden
        options={categories.map((value) => ({
          value,
          label: emergencyCategories.label(pickLocalized, value),
          icon: emergencyCategories.icon(value),
        }))}
        value={choices.category}
        onChange={(category) => choose({ category })}
      />
      <SwitchRow
        label={pickLocalized("C'est pour moi", 'It is for me')}
        checked={isForSelf(choices)}
        onChange={(forSelf) => choose({ forSelf })}
      />
      <SwitchRow
        label={pickLocalized(
          'Partager ma position pour cette urgence',
          'Share my location for this emergency',
        )}
        description={pickLocalized(
          'Utilisée seulement pour trouver les professionnels les plus proches, et dire où vous êtes à celui qui vient.',
          'Used only to find the closest professionals, and to tell the one who comes where you are.',
        )}
        checked={choices.shareLocation}
        onChange={(shareLocation) => choose({ shareLocation })}
      />
      <BottomBar>
        {alert.sendFailed && (
          <div>
            <ErrorBanner
              message={pickLocalized(
                "L'alerte n'a pas pu être envoyée (connexion ?). Appelez les secours et réessayez : un nouvel essai n'enverra pas de doublon.",
                'The alert could not be sent (connection?). Call emergency services and try again: retrying will not send a duplicate.',
              )}
            />
            {alert.isGoingOn && shown && (
              <>
                <p>
                  {pickLocalized(
                    "Gardez cette page ouverte : l'alerte part d'elle-même dès que le réseau revient.",
                    'Keep this page open: the alert is sent by itself as soon as the network is back.',
                  )}
                </p>
                <TakeBackButton onTakeBack={() => alert.takeBack(shown)} />
              </>
            )}
            <EmergencyNumbers numbers={knownEmergencyNumbers()} />
          </div>
        )}
        <PrimaryButton
          danger
          huge
          icon={<IcRoundEmergency />}
          label={pickLocalized("Déclencher l'urgence", 'Trigger emergency')}
          busy={alert.isSending}
          doing={
            alert.isLocating
              ? pickLocalized('Recherche de votre position…', 'Looking for your position…')
              : undefined
          }
          onPress={press}
        />
      </BottomBar>
    </>
  );
}
