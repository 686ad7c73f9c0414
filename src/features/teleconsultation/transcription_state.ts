import type { TranscriptionStateRow } from '../../../contract/teleconsultation/consultation';
import type { HeldAppointment } from './consultation_records_repository';

/** What both sides have said to a transcript, and where it stands. */
export interface TranscriptionState {
  /** Whether this is the professional's side. */
  isPractitioner: boolean;
  isOffered: boolean;
  /** Null as long as there is no answer. */
  ownDecision: boolean | null;
  otherDecision: boolean | null;
  /** Both have agreed. */
  willTranscribe: boolean;
  /** None before it has begun. */
  transcriptId: string | null;
  /** "PAUSED", "SEALED", or another one while it is being written. */
  transcriptStatus: string | null;
  isMinor: boolean;
  consentVersion: string;
}

export function parseTranscriptionState(row: Partial<TranscriptionStateRow> | null): TranscriptionState {
  const isPractitioner = row?.my_role === 'PRACTITIONER';
  const { patient_decision: patients = null, practitioner_decision: practitioners = null } = row ?? {};
  return {
    isPractitioner,
    isOffered: row?.enabled !== false,
    ownDecision: isPractitioner ? practitioners : patients,
    otherDecision: isPractitioner ? patients : practitioners,
    willTranscribe: row?.will_transcribe === true,
    transcriptId: row?.transcript_id ?? null,
    transcriptStatus: row?.transcript_status ?? null,
    isMinor: row?.is_minor === true,
    consentVersion: row?.consent_version ?? '',
  };
}

/** Whether the question still waits for this side; once the other one has refused, no answer changes anything. */
export const isAsked = ({ isOffered, ownDecision, otherDecision }: TranscriptionState): boolean =>
  isOffered && ownDecision == null && otherDecision !== false;

const withoutMeeting: readonly unknown[] = ['cancelled', 'no_show', 'pending'];

/** Whether the two haven't met, and won't any more at that hour: there is nothing to write a report about. */
export const isCalledOff = (appointment: HeldAppointment | null | undefined): boolean =>
  withoutMeeting.includes(appointment?.status);

/** Whether the consultation has been ended, cancelled or put off; its transcript is sealed then, where there is one. */
export const isOver = (
  state: TranscriptionState | undefined,
  appointment: HeldAppointment | null | undefined,
): boolean =>
  state?.transcriptStatus === 'SEALED' || appointment?.status === 'completed' || isCalledOff(appointment);

export const isWritten = ({ transcriptId, transcriptStatus }: TranscriptionState): boolean =>
  transcriptId != null && transcriptStatus !== 'SEALED';
