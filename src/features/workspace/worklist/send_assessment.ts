import type { WorklistItem } from '../../../core/account/professional_worklist';
import { callAppRpc } from '../../../core/backend/backend';
import { toAppError } from '../../../core/errors/app_error';
import { showMessageSnack } from '../../../core/navigation/snack';
import type { PickLocalized } from '../../../core/text/language';
import { ConnectOutbox } from '../../connect/messages/connect_outbox';
import { openCareConversation } from '../../connect/new_conversation/start_conversation';

/** Null where the backend lets nobody write to her. */
async function conversationWith({ patientId, patientLabel }: WorklistItem): Promise<string | null> {
  if (!patientId) return null;
  try {
    return await openCareConversation({ patientId, label: patientLabel ?? '' });
  } catch (failure) {
    if (toAppError(failure).kind === 'network') throw failure;
    return null;
  }
}

/** Records what a professional thinks of a side effect, and writes it to whoever has reported it. */
export async function sendAssessment(
  item: WorklistItem,
  note: string,
  pickLocalized: PickLocalized,
): Promise<void> {
  // Opened first: what can't be written to her then is known before anything is done.
  const conversation = await conversationWith(item);
  await callAppRpc('review_adverse_event', { p_report: item.itemId, p_note: note });
  if (!conversation) {
    showMessageSnack(
      pickLocalized(
        "Évaluation enregistrée, mais personne n'a pu la lire : appelez le patient.",
        'Assessment saved, but nobody could be written to: call the patient.',
      ),
    );
    return;
  }
  const about = item.detail.description;
  const subject =
    typeof about === 'string' ? pickLocalized(`À propos de « ${about} »`, `About "${about}"`) : '';
  await ConnectOutbox.enqueueText(conversation, [subject, note].filter(Boolean).join('\n'));
  void ConnectOutbox.flush();
}
