import type { WorklistItem } from '../../../core/account/professional_worklist';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import type { PickLocalized } from '../../../core/text/language';
import { actAndWrite } from '../../connect/messages/act_and_write';
import { openCareConversation } from '../../connect/new_conversation/start_conversation';

async function conversationWith({ patientId, patientLabel }: WorklistItem): Promise<string> {
  if (!patientId) throw new Refusal('PARTICIPANT_NOT_ELIGIBLE');
  return openCareConversation({ patientId, label: patientLabel ?? '' });
}

/** Records what a professional thinks of a side effect, and writes it to whoever has reported it. */
export async function sendAssessment(
  item: WorklistItem,
  note: string,
  pickLocalized: PickLocalized,
): Promise<void> {
  const about = item.detail.description;
  const subject =
    typeof about === 'string' ? pickLocalized(`À propos de « ${about} »`, `About "${about}"`) : '';
  const isHeard = await actAndWrite({
    openConversation: () => conversationWith(item),
    act: () => callAppRpc('review_adverse_event', { p_report: item.itemId, p_note: note }),
    text: [subject, note].filter(Boolean).join('\n'),
  });
  if (isHeard) return;
  showMessageSnack(
    pickLocalized(
      "Évaluation enregistrée, mais le message n'est pas parti : appelez le patient.",
      "Assessment saved, but the message wasn't sent: call the patient.",
    ),
  );
}
