import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import type { FacilityCapacityRow } from '../../../contract/emergency';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { callAppRpc } from '../../core/backend/backend';
import { pushView } from '../../core/navigation/page_stack';
import { countedInEnglish, countedInFrench } from '../../core/text/counted';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { useSaving } from '../../core/ui/dialogs/use_saving';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { Spinner } from '../../core/ui/pages/spinner';
import { explainEmergency } from './emergency_words';
import { WorkspaceActions } from './workspace_actions';

const facilityCapacityProvider = queryOptions({
  queryKey: ['facility_capacity'],
  queryFn: async () => (await callAppRpc('facility_capacity')) ?? [],
  staleTime: 0,
});

export const handOverEmergency = (eventId: string): Promise<unknown> =>
  pushView(<HandOverDialog eventId={eventId} />, 'dialog');

/** Where there are free beds; the chosen facility takes the person over. */
function HandOverDialog({ eventId }: { eventId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const capacity = useQuery(facilityCapacityProvider);
  const { busy, failure, run } = useSaving();

  const bedsIn = ({ beds_available, is_stale }: FacilityCapacityRow) => {
    const beds = pickLocalized(
      countedInFrench(beds_available, 'lit libre déclaré', 'lits libres déclarés'),
      `${countedInEnglish(beds_available, 'free bed')} declared`,
    );
    return is_stale ? `${beds} (${pickLocalized('déclaration ancienne', 'old declaration')})` : beds;
  };
  const handOver = (organisationId: string) =>
    run(async () => {
      await WorkspaceActions.updateEmergencyStatus(eventId, 'HANDED_OVER', null, organisationId);
      await holders.invalidateQueries(professionalWorklistProvider);
    });
  return (
    <DialogFrame title={pickLocalized('Remettre à une structure', 'Hand over to a facility')}>
      {failure !== null && <ErrorBanner message={text(explainEmergency(failure))} />}
      {busy ? (
        <Spinner label={pickLocalized('Envoi…', 'Sending…')} />
      ) : (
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
                onPress={() => handOver(row.org_id)}
              />
            ))
          }
        </AsyncContent>
      )}
    </DialogFrame>
  );
}
