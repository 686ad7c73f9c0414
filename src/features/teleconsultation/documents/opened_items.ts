import type { ReadingPurpose } from '../../../../contract/teleconsultation/reports';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal } from '../../../core/errors/refusal';

/** Only a clear yes lets somebody read. */
function readable<Answer extends { ok: boolean }>(answer: Answer | null): Extract<Answer, { ok: true }> {
  if (answer?.ok !== true) throw new Refusal('FORBIDDEN');
  return answer as Extract<Answer, { ok: true }>;
}

/** Every call leaves a line in the patient's log. */
export const getTranscript = async (transcriptId: string, purpose: ReadingPurpose = 'READ') =>
  readable(await callAppRpc('get_transcript', { p_transcript: transcriptId, p_purpose: purpose }));

/** Every call leaves a line in the patient's log. */
export const getReport = async (reportId: string, purpose: ReadingPurpose = 'READ') =>
  readable(await callAppRpc('get_report', { p_report: reportId, p_purpose: purpose }));
