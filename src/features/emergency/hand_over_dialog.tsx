import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import type { FacilityCapacityRow } from '../../../contract/emergency';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { callAppRpc } from '../../core/backend/backend';
import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { countedInEnglish, countedInFrench } from '../../core/text/counted';
import { usePickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { explainEmergency } from './emergency_words';
import { WorkspaceActions } from './workspace_actions';

const facilityCapacityProvider = queryOptions({
  queryKey: ['facility_capacity'],
  queryFn: async () => (await callAppRpc('facility_capacity')) ?? [],
  staleTime: 0,
});

interface HandOverDialogProps {
  eventId: string;
  /** Whom it is about: a responder may have taken several. */
  name: string;
}

export const handOverEmergency = (emergency: HandOverDialogProps): Promise<unknown> =>
  pushView(<HandOverDialog {...emergency} />, 'dialog');

/**
 * Where there are free beds; the chosen facility takes the person over. That is asked once more: nobody can take it
 * back, and the second of two quick taps on the button before lands on a facility.
 */
function HandOverDialog({ eventId, name }: HandOverDialogProps) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const holders = useQueryClient();
  const capacity = useQuery(facilityCapacityProvider);

  const bedsIn = ({ beds_available, is_stale }: FacilityCapacityRow) => {
    const beds = pickLocalized(
      countedInFrench(beds_available, 'lit libre déclaré', 'lits libres déclarés'),
      `${countedInEnglish(beds_available, 'free bed')} declared`,
    );
    return is_stale ? `${beds} (${pickLocalized('déclaration ancienne', 'old declaration')})` : beds;
  };
  const handOver = async ({ org_id, org_name }: FacilityCapacityRow) => {
    const isDone = await confirmAction({
      title: pickLocalized(`Remettre à ${org_name} ?`, `Hand over to ${org_name}?`),
      about: name,
      text: pickLocalized(
        "La structure est prévenue aussitôt, et l'urgence quitte votre liste.",
        'The facility is told at once, and the emergency leaves your list.',
      ),
      confirmLabel: pickLocalized('Remettre', 'Hand over'),
      explain: explainEmergency,
      async act() {
        await WorkspaceActions.updateEmergencyStatus(eventId, 'HANDED_OVER', null, org_id);
        await holders.invalidateQueries(professionalWorklistProvider);
      },
    });
    if (isDone) page.close(true);
  };
  return (
    <DialogFrame title={pickLocalized('Remettre à une structure', 'Hand over to a facility')}>
      <AsyncContent
        of={capacity}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized(
          "Aucune structure n'a déclaré de lit libre. Appelez l'hôpital le plus proche.",
          'No facility has declared a free bed. Call the nearest hospital.',
        )}
      >
        {(rows) =>
          rows.map((row) => (
            <ListRow
              key={`${row.org_id} ${row.department}`}
              title={`${row.org_name} — ${row.department}`}
              subtitle={bedsIn(row)}
              onPress={() => void handOver(row)}
            />
          ))
        }
      </AsyncContent>
    </DialogFrame>
  );
}
