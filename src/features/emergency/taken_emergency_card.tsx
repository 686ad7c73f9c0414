import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { KnownAllergies } from '../../core/patient/known_allergies';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { LabelValueLine } from '../../core/ui/facts/label_value_line';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { openTransportRequestSheet } from '../transport/open_transport_request';
import {
  followed,
  isRunning,
  loadMyMissions,
  transportMissionsProvider,
} from '../transport/transport_missions';
import { transportStatusLabel } from '../transport/transport_words';
import { EmergencyCard } from './emergency_cards';
import styles from './emergency_cards.module.css';
import { openConversation } from './emergency_conversation';
import { emergencyCategories, emergencyStatuses, explainEmergency } from './emergency_words';
import { giveUpEmergency } from './give_up_emergency';
import { handOverEmergency } from './hand_over_dialog';
import { useRefusingFacility } from './hand_overs';
import { takenProvider } from './kept_taken';
import { noteAbout, useKeptAllergies, useNameOf, useRequesterConversation } from './taken_emergencies';
import { useReadAgain, useResponderAction } from './use_responder_action';
import { WorkspaceActions } from './workspace_actions';

/** One that she has taken, with the next steps; the first of them stands out. */
export function TakenEmergency({ item, isOnlyOne }: { item: WorklistItem; isOnlyOne: boolean }) {
  const pickLocalized = usePickLocalized();
  const nameOf = useNameOf();
  const holders = useQueryClient();
  const readAgain = useReadAgain();
  const { starts, running, unsent } = useResponderAction();
  const { itemId, patientId } = item;
  const { status } = item.detail;
  const allergies = useKeptAllergies(item);
  const isHeld = useBriefWait(patientId != null && allergies.isPending);
  const refusing = useRefusingFacility(itemId);
  const findConversation = useRequesterConversation(item, isOnlyOne);
  const talk = useMutation({
    mutationFn: () => openConversation(findConversation()),
  });
  const report = (next: 'EN_ROUTE' | 'ON_SITE') =>
    starts(next, () => WorkspaceActions.updateEmergencyStatus(itemId, next));
  /** Its crew may not read the record, and hears here of what would be dangerous. */
  const askForAmbulance = () => {
    const substances = allergies.data?.map(({ substance }) => substance) ?? [];
    const known =
      substances.length > 0 && `${pickLocalized('allergies : ', 'allergies: ')}${substances.join(', ')}`;
    const asking = openTransportRequestSheet({
      patientLabel: nameOf(item),
      emergencyId: itemId,
      start: {
        reason: emergencyCategories.label(pickLocalized, item.detail.category),
        info: [item.patientLabel, known].filter(Boolean).join(', '),
      },
    });
    void asking.then((isSent) => isSent && noteAmbulance()).catch(() => {});
  };
  /** No answer tells for whom it is. */
  const noteAmbulance = async () => {
    const missions = await loadMyMissions();
    const [latest] = missions.toSorted((one, other) => other.created_at.localeCompare(one.created_at));
    noteAbout(holders, itemId, { missionId: latest?.id });
  };
  const ambulance = useAmbulance(item);
  const close = () =>
    confirmAction({
      title: pickLocalized('Clôturer cette urgence ?', 'Close this emergency?'),
      about: `${nameOf(item)} · ${emergencyCategories.label(pickLocalized, item.detail.category)}`,
      text: ambulance
        ? pickLocalized(
            `La personne qui a donné l'alerte lira que l'urgence est terminée. L'ambulance que vous avez demandée continue (${ambulance}) : annulez-la si personne n'en a besoin.`,
            `Whoever raised the alert will read that the emergency is closed. The ambulance that you asked for goes on (${ambulance}): cancel it if nobody needs it.`,
          )
        : pickLocalized(
            "La personne qui a donné l'alerte lira que l'urgence est terminée. Aucun autre secours ne sera envoyé.",
            'Whoever raised the alert will read that the emergency is closed. No other help will be sent.',
          ),
      confirmLabel: pickLocalized('Clôturer', 'Close'),
      danger: true,
      explain: explainEmergency,
      act: () =>
        WorkspaceActions.updateEmergencyStatus(
          itemId,
          'CLOSED',
          pickLocalized('Urgence terminée.', 'Emergency closed.'),
        ),
    }).then(readAgain);
  return (
    <EmergencyCard
      item={item}
      title={`${nameOf(item)} · ${status}`}
      state={emergencyStatuses.label(pickLocalized, status)}
    >
      {status !== 'ON_SITE' && (
        <p>
          {pickLocalized(
            'Où aller : lisez votre conversation avec cette personne.',
            'Where to go: read your conversation with this person.',
          )}
        </p>
      )}
      {unsent && <ErrorBanner message={unsent} />}
      {refusing && (
        <p role="status">
          {pickLocalized(
            `${refusing} n'a pas admis cette personne : choisissez une autre structure.`,
            `${refusing} has not admitted this person: choose another facility.`,
          )}
        </p>
      )}
      {patientId && <KnownAllergies patientId={patientId} />}
      {ambulance && (
        <LabelValueLine
          label={pickLocalized('Ambulance demandée', 'Ambulance requested')}
          value={ambulance}
        />
      )}
      <div className={styles.answers} hidden={isHeld}>
        {status === 'ACCEPTED' && (
          <TonalButton label={pickLocalized('En route', 'On the way')} {...report('EN_ROUTE')} />
        )}
        {status === 'ON_SITE' ? (
          <TonalButton
            label={pickLocalized('Remettre à une structure', 'Hand over to a facility')}
            disabled={running != null}
            onPress={() => handOverEmergency({ eventId: itemId, name: nameOf(item), findConversation })}
          />
        ) : (
          <TonalButton label={pickLocalized('Sur place', 'On site')} {...report('ON_SITE')} />
        )}
        <PrimaryButton
          label={pickLocalized('Clôturer', 'Close')}
          disabled={running != null}
          onPress={() => void close()}
        />
        <OutlinedButton
          label={pickLocalized('Écrire ou appeler', 'Message or call')}
          busy={talk.isPending}
          onPress={() => talk.mutate()}
        />
        {status === 'ON_SITE' ? (
          <OutlinedButton
            label={pickLocalized('Demander une ambulance', 'Ask for an ambulance')}
            onPress={askForAmbulance}
          />
        ) : (
          <OutlinedButton
            label={pickLocalized('Je ne peux plus venir', "I can't come any more")}
            disabled={running != null}
            onPress={() =>
              void giveUpEmergency(pickLocalized, item, nameOf(item), findConversation).then(readAgain)
            }
          />
        )}
      </div>
    </EmergencyCard>
  );
}

/** How far an ambulance is that she has asked for since the alert; it doesn't end with the emergency. */
function useAmbulance({ itemId, createdAt, detail }: WorklistItem): string | undefined {
  const pickLocalized = usePickLocalized();
  const { data: taken = [] } = useQuery(takenProvider);
  const asked = useQuery({
    ...transportMissionsProvider(null),
    ...followed,
    enabled: detail.status === 'ON_SITE',
  }).data?.missions;
  // Of two victims only one may have been given an ambulance.
  const ofOthers = taken.filter((each) => each.itemId !== itemId).map(({ missionId }) => missionId);
  const mission = asked?.find(
    (each) => isRunning(each) && new Date(each.created_at) >= createdAt && !ofOthers.includes(each.id),
  );
  return mission && transportStatusLabel(pickLocalized, mission.status);
}
