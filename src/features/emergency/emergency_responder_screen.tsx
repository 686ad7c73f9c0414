import { useQuery, useQueryClient } from '@tanstack/react-query';
import { professionalWorklistProvider, type WorklistItem } from '../../core/account/professional_worklist';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { bestCurrentPosition } from '../../core/platform/location';
import { useKeptPlaces } from '../../core/state/use_kept_places';
import { usePickLocalized } from '../../core/text/language';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { SwitchRow } from '../../core/ui/fields/switch_row';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { GoneEmergency, OfferedEmergency } from './emergency_cards';
import { useTakenEmergencies } from './taken_emergencies';
import { TakenEmergency } from './taken_emergency_card';
import { useResponderAction } from './use_responder_action';
import { WorkspaceActions } from './workspace_actions';

/** Somebody who waits for an emergency looks at this page, and not every phone shows notifications. */
const pollingInterval = 10_000;

const takenOf = (items: readonly WorklistItem[]) =>
  items.filter(({ kind }) => kind === 'EMERGENCY_IN_PROGRESS');

/** The emergencies that a professional has taken, and those near her. */
export function EmergencyResponderScreen() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const worklist = useQuery({
    ...professionalWorklistProvider,
    refetchOnWindowFocus: 'always',
    refetchInterval: pollingInterval,
  });
  const { taken, gone } = useTakenEmergencies(worklist.data);
  // Where the network ends she still has to know who waits for her.
  const known = worklist.isError && taken.length > 0 ? taken : undefined;
  const offered = useKeptPlaces(
    worklist.data?.filter(({ kind }) => kind === 'EMERGENCY') ?? [],
    ({ itemId }) => itemId,
  );
  const readAgain = () => holders.refetchQueries({ queryKey: professionalWorklistProvider.queryKey });
  return (
    <SimplePage
      title={pickLocalized("Répondant d'urgence", 'Emergency responder')}
      onRefresh={readAgain}
      wide
    >
      <AvailabilitySwitch />
      {gone.length > 0 && (
        <CardColumns inRows>
          {gone.map((item) => (
            <GoneEmergency key={item.itemId} item={item} />
          ))}
        </CardColumns>
      )}
      <AsyncContent
        of={{ ...worklist, data: worklist.data ?? known }}
        isEmpty={(items) => takenOf(items).length + offered.shown.length === 0}
        empty={pickLocalized('Aucune urgence en attente.', 'No pending emergency.')}
        emptyHint={pickLocalized(
          'Tant que vous êtes disponible, celles qui sont proches apparaissent ici.',
          'While you are available, those nearby appear here.',
        )}
      >
        {(items) => (
          <CardColumns inRows={takenOf(items).length === 0}>
            {offered.shown.map((item) => (
              <OfferedEmergency
                key={item.itemId}
                item={item}
                taken={takenOf(items)}
                isDeclined={!offered.isListed(item)}
                onDecline={() => offered.keepPlace(item)}
              />
            ))}
            {takenOf(items).map((item, _index, { length }) => (
              <TakenEmergency
                key={`${item.itemId} ${item.detail.status}`}
                item={item}
                isOnlyOne={length === 1}
              />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function AvailabilitySwitch() {
  const pickLocalized = usePickLocalized();
  const access = useQuery(workspaceAccessProvider).data;
  const { running, unsent, runResponderAction } = useResponderAction();
  const change = async (available: boolean) => {
    const position = available ? await bestCurrentPosition() : null;
    await WorkspaceActions.setResponderAvailability(
      available,
      position?.latitude ?? null,
      position?.longitude ?? null,
    );
  };
  return (
    <>
      <SwitchRow
        label={pickLocalized('Je suis disponible pour les urgences', 'I am available for emergencies')}
        description={pickLocalized(
          "Votre position est partagée seulement si vous l'acceptez, pour recevoir les urgences proches.",
          'Your location is shared only if you agree, to receive nearby emergencies.',
        )}
        checked={running ? running === 'on' : (access?.responderAvailable ?? false)}
        disabled={!access || running != null}
        onChange={(available) => runResponderAction(available ? 'on' : 'off', () => change(available))}
      />
      {unsent && <ErrorBanner message={unsent} />}
    </>
  );
}
