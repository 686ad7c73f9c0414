import type { AppointmentRow } from '../../../contract/appointments';
import type { MinorOpinion } from '../../../contract/teleconsultation/consultation';
import type { ReadingPurpose, ReportContent } from '../../../contract/teleconsultation/reports';
import type { ItemType } from '../../../contract/teleconsultation/shares';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { postServiceApi, postServiceAudio } from '../../core/backend/service_api';
import { Refusal } from '../../core/errors/refusal';
import { parseTranscriptionState, type TranscriptionState } from './transcription_state';

interface ConsentAnswer {
  appointmentId: string;
  accept: boolean;
  /** Of the text that was shown. */
  version: string;
  minorInformed: boolean | null;
  minorOpinion: MinorOpinion | null;
}

interface WantedShare {
  patientId: string;
  itemType: ItemType;
  itemId: string;
  doctorId: string;
  days: number;
}

/** What a consultation needs to know of its appointment. */
export type HeldAppointment = Pick<AppointmentRow, 'status' | 'mode' | 'patient_id'>;

/** Only a clear yes lets somebody read. */
function readable<Answer extends { ok: boolean }>(answer: Answer | null): Extract<Answer, { ok: true }> {
  if (answer?.ok !== true) throw new Refusal('FORBIDDEN');
  return answer as Extract<Answer, { ok: true }>;
}

const mostAccesses = 200;

/** What the backend and the operator do for a teleconsultation, and keep of it. */
export const ConsultationRecordsRepository = {
  startAppointment: (appointmentId: string) => callAppRpc('start_appointment', { p_appt: appointmentId }),

  completeAppointment: (appointmentId: string, summary: string) =>
    callAppRpc('complete_appointment', { p_appt: appointmentId, p_summary: summary }),

  /** Null for an appointment that she may not see. */
  async appointment(appointmentId: string): Promise<HeldAppointment | null> {
    const { rest } = await readBackendClient();
    const { data } = await rest
      .from('appointments')
      .select('status, mode, patient_id')
      .eq('id', appointmentId)
      .maybeSingle()
      .throwOnError();
    return data;
  },

  joinAppointment: (appointmentId: string) => postServiceApi(`/appointments/${appointmentId}/join`),

  transcriptionState: async (appointmentId: string): Promise<TranscriptionState> =>
    parseTranscriptionState(await callAppRpc('transcription_state', { p_appointment: appointmentId })),

  consentText: () => callAppRpc('teleconsult_consent_text'),

  decideTranscription: async (answer: ConsentAnswer): Promise<TranscriptionState> =>
    parseTranscriptionState(
      await callAppRpc('decide_transcription', {
        p_appointment: answer.appointmentId,
        p_accept: answer.accept,
        p_version: answer.version,
        p_minor_informed: answer.minorInformed,
        p_minor_opinion: answer.minorOpinion,
      }),
    ),

  /** Answers the transcript's new status. */
  async pauseTranscript(transcriptId: string, pause: boolean): Promise<string> {
    const { status } = await callAppRpc('transcript_pause', { p_transcript: transcriptId, p_pause: pause });
    if (typeof status !== 'string') throw new TypeError('The transcript has no status');
    return status;
  },

  startTranscription: (appointmentId: string) =>
    postServiceApi(`/appointments/${appointmentId}/transcription/start`),

  uploadTranscriptAudio: (appointmentId: string, block: Uint8Array<ArrayBuffer>, offset: number) =>
    postServiceAudio(`/appointments/${appointmentId}/transcription/audio?offset_ms=${offset}`, block),

  async startReportDraft(appointmentId: string) {
    const draft = await callAppRpc('start_report_draft', { p_appointment: appointmentId });
    if (typeof draft?.id !== 'string') throw new TypeError('The draft has no identifier');
    return draft;
  },

  saveReportDraft: (draftId: string, content: ReportContent, workingText: string) =>
    callAppRpc('save_report_draft', { p_draft: draftId, p_content: content, p_working_text: workingText }),

  signReport: (draftId: string) => callAppRpc('sign_report', { p_draft: draftId }),

  similarCases: (symptoms: string) => callAppRpc('similar_cases', { p_symptoms: symptoms.trim() }),

  draftReportWithAi: (appointmentId: string) =>
    postServiceApi(`/appointments/${appointmentId}/report-draft/ai`),

  listPatientConsultations: async (patientId: string) =>
    (await callAppRpc('patient_consultations', { p_patient: patientId })) ?? [],

  /** Every call leaves a line in the patient's log. */
  getTranscript: async (transcriptId: string, purpose: ReadingPurpose = 'READ') =>
    readable(await callAppRpc('get_transcript', { p_transcript: transcriptId, p_purpose: purpose })),

  /** Every call leaves a line in the patient's log. */
  getReport: async (reportId: string, purpose: ReadingPurpose = 'READ') =>
    readable(await callAppRpc('get_report', { p_report: reportId, p_purpose: purpose })),

  myItemShares: async (patientId: string) =>
    (await callAppRpc('my_item_shares', { p_patient: patientId })) ?? [],

  minorRightsSummary: (patientId: string) => callAppRpc('minor_rights_summary', { p_patient: patientId }),

  /** An answer that doesn't say no is a yes. */
  async shareItem({ patientId, itemType, itemId, doctorId, days }: WantedShare): Promise<void> {
    const answer = await callAppRpc('share_item', {
      p_patient: patientId,
      p_item_type: itemType,
      p_item: itemId,
      p_grantee: doctorId,
      p_days: days,
    });
    if (answer?.ok === false) throw new Refusal(answer.reason ?? '');
  },

  revokeItemShare: (shareId: string) => callAppRpc('revoke_item_share', { p_share: shareId }),

  itemAccessHistory: async (patientId: string) =>
    (await callAppRpc('item_access_history', { p_patient: patientId, p_limit: mostAccesses })) ?? [],
};
