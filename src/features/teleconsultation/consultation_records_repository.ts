import type { MinorOpinion } from '../../../contract/teleconsultation/consultation';
import { callAppRpc } from '../../core/backend/backend';
import { postServiceApi, postServiceAudio } from '../../core/backend/service_api';
import { parseTranscriptionState, type TranscriptionState } from './transcription_state';

interface ConsentAnswer {
  appointmentId: string;
  accept: boolean;
  /** Of the text that was shown. */
  version: string;
  minorInformed: boolean | null;
  minorOpinion: MinorOpinion | null;
}

/** What the backend and the operator do for a teleconsultation. */
export const ConsultationRecordsRepository = {
  startAppointment: (appointmentId: string) => callAppRpc('start_appointment', { p_appt: appointmentId }),

  completeAppointment: (appointmentId: string, summary: string) =>
    callAppRpc('complete_appointment', { p_appt: appointmentId, p_summary: summary }),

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
};
