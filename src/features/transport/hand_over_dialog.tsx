import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundWarning from '~icons/ic/round-warning';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { handedOver, noteOfObservation } from '../../core/form/observation_note';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';
import { statusReports } from './mission_detail';
import { waitingRecordsProvider } from './prehospital_record';
import { explainTransport } from './transport_words';

const questions = [
  {
    kind: 'text',
    name: 'note',
    label: ["Informations transmises à l'établissement", 'Information given to the facility'],
    lines: 4,
  },
] as const satisfies Questions;

export const handOverPatient = (missionId: string): Promise<unknown> =>
  pushView(<HandOverDialog missionId={missionId} />, 'dialog');

/** Takes what the crew tells those who take the patient over. */
function HandOverDialog({ missionId }: { missionId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { data: waiting = [] } = useQuery(waitingRecordsProvider(missionId));
  return (
    <FormDialog
      name="transport_handover"
      about={missionId}
      title={pickLocalized('Remise du patient', 'Handover')}
      saveLabel="OK"
      questions={questions}
      explain={explainTransport}
      save={async ({ note }, sending) => {
        // Whoever takes over goes by when that was, not by when there was a network again.
        const trueNote = await noteOfObservation(sending, pickLocalized, null, handedOver);
        return sending.createOnce(statusReports(holders, missionId), {
          status: 'HANDED_OVER',
          note: trueNote(note),
        });
      }}
    >
      {waiting.length > 0 && (
        <InfoNote icon={<IcRoundWarning />} tone="red">
          {pickLocalized(
            "Ce que vous avez noté sans réseau n'est pas encore enregistré : enregistrez-le d'abord, l'établissement ne le voit pas.",
            'What you wrote without a network has not been saved yet: save it first, the facility cannot see it.',
          )}
        </InfoNote>
      )}
    </FormDialog>
  );
}
