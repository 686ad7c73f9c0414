import { useQueryClient } from '@tanstack/react-query';
import type { FormItem } from '../../core/form/form_item';
import { textOf } from '../../core/form/text_answer';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { KeptFormDialog } from './kept_form_dialog';
import { statusReports } from './mission_detail';

const questions: readonly FormItem[] = [
  {
    kind: 'text',
    name: 'note',
    label: ["Informations transmises à l'établissement", 'Information given to the facility'],
    lines: 4,
  },
];

export const handOverPatient = (missionId: string): Promise<unknown> =>
  pushView(<HandOverDialog missionId={missionId} />, 'dialog');

/** Takes what the crew tells those who take the patient over. */
function HandOverDialog({ missionId }: { missionId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <KeptFormDialog
      {...statusReports(holders, missionId)}
      keptAs={`transport_handover ${missionId}`}
      title={pickLocalized('Remise du patient', 'Handover')}
      saveLabel="OK"
      items={questions}
      read={({ note }) => ({ status: 'HANDED_OVER' as const, note: textOf(note).trim() })}
    />
  );
}
