/** A teleconsultation from the question about its transcription to its end. */
export interface ConsultationProcedures {
  /** By the professional. A second time is refused with INVALID_APPOINTMENT_TRANSITION. */
  start_appointment: { params: { p_appt: string }; answer: null };
  /** Seals the transcript as well. */
  complete_appointment: { params: { p_appt: string; p_summary: string }; answer: null };

  transcription_state: { params: { p_appointment: string }; answer: TranscriptionStateRow };
  /** The text that both sides agree to; its version stands in the state. */
  teleconsult_consent_text: { answer: { fr: string; en: string } };
  decide_transcription: {
    params: {
      p_appointment: string;
      p_accept: boolean;
      /** Of the text that was shown. */
      p_version: string;
      /** These two only with a yes for a child, the opinion only from the professional. */
      p_minor_informed: boolean | null;
      p_minor_opinion: MinorOpinion | null;
    };
    answer: TranscriptionStateRow;
  };
  transcript_pause: { params: { p_transcript: string; p_pause: boolean }; answer: { status: string } };
}

export type MinorOpinion = 'AGREES' | 'DISAGREES' | 'UNABLE_TO_EXPRESS';

export interface TranscriptionStateRow {
  /** "PRACTITIONER"; anything else is the patient's side. */
  my_role: string | null;
  /** Only false says that no transcription is offered. */
  enabled: boolean | null;
  /** Null as long as nobody has answered. */
  patient_decision: boolean | null;
  practitioner_decision: boolean | null;
  will_transcribe: boolean;
  transcript_id: string | null;
  /** "PAUSED", "SEALED", or another one while it is being written. */
  transcript_status: string | null;
  is_minor: boolean;
  consent_version: string | null;
}

export interface ConsultationRequests {
  'POST /appointments/{id}/join': {
    answer: {
      /** None as long as no call service is connected. */
      url: string | null;
      token: string | null;
      /** "AUDIO"; anything else has pictures. */
      mode: string | null;
      /** The operator listens in the room itself; no phone has to send its sound. */
      server_transcription: boolean;
    };
  };
  'POST /appointments/{id}/transcription/start': { answer: { server_transcription: boolean } };
  /** What one phone's microphone has heard, from that moment of its own clock on. */
  'POST /appointments/{id}/transcription/audio?offset_ms={offset}': { body: Uint8Array; answer: null };
}
