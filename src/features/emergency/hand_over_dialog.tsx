import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import type { FacilityCapacityRow } from '../../../contract/emergency';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { callAppRpc } from '../../core/backend/backend';
import { Refusal } from '../../core/errors/refusal';
import { usePage } from '../../core/navigation/page_context';
import { push, pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { actAndWrite } from '../connect/messages/act_and_write';
import { explainEmergency } from './emergency_words';
import { noteHandOver } from './hand_overs';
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
  findConversation: () => Promise<string | undefined>;
}

export const handOverEmergency = (emergency: HandOverDialogProps): Promise<unknown> =>
  pushView(<HandOverDialog {...emergency} />, 'dialog');

/**
 * Where there are free beds; the chosen facility takes the person over. That is asked once more: nobody can take it
 * back, and the second of two quick taps on the button before lands on a facility.
 */
function HandOverDialog({ eventId, name, findConversation }: HandOverDialogProps) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const holders = useQueryClient();
  const capacity = useQuery(facilityCapacityProvider);

  const describe = ({ org_name, department, beds_available, is_stale }: FacilityCapacityRow) => {
    const beds = pickLocalized(
      `${beds_available} lit(s) libre(s) déclaré(s)`,
      `${beds_available} free bed(s) declared`,
    );
    const age = is_stale ? ` (${pickLocalized('déclaration ancienne', 'old declaration')})` : '';
    return `${org_name} — ${department} : ${beds}${age}`;
  };
  const handOver = async ({ org_id, org_name }: FacilityCapacityRow) => {
    let isTold = false;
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
        // Whoever has called for help, perhaps for somebody else, is told by nobody but the responder where she is.
        isTold = await actAndWrite({
          async openConversation() {
            const found = await findConversation().catch(() => undefined);
            // The hand-over doesn't wait for it: then nothing is written.
            if (!found) throw new Refusal('CONVERSATION_CLOSED');
            return found;
          },
          act: () => WorkspaceActions.updateEmergencyStatus(eventId, 'HANDED_OVER', null, org_id),
          text: pickLocalized(
            `Prise en charge confiée à : ${org_name}.`,
            `Care handed over to: ${org_name}.`,
          ),
        });
        // Without a network it can't be read again: whoever still stood there would pass for sent back.
        holders.setQueryData(professionalWorklistProvider.queryKey, (items) =>
          items?.filter(({ itemId }) => itemId !== eventId),
        );
        await holders.invalidateQueries(professionalWorklistProvider);
      },
    });
    if (!isDone) return;
    void noteHandOver(holders, { eventId, facility: org_name });
    page.close(true);
    if (isTold) return;
    showMessageSnack(
      pickLocalized(
        `Écrivez à la personne qui a donné l'alerte : elle ne sait pas que c'est ${org_name}.`,
        `Write to whoever raised the alert: they don't know that it is ${org_name}.`,
      ),
      { label: pickLocalized('Écrire', 'Write'), onPress: () => void push('/connect') },
    );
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
              title={describe(row)}
              onPress={() => void handOver(row)}
            />
          ))
        }
      </AsyncContent>
    </DialogFrame>
  );
}
