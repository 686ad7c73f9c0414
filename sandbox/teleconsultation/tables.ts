import { Table } from '../engine/table';

/** One thing said, or one that happened, such as a pause. */
export interface TranscriptSegment {
  kind: 'SPEECH' | 'EVENT';
  speaker: 'PRACTITIONER' | 'PATIENT' | 'REPRESENTATIVE' | null;
  text: string;
}

/** What was said in a consultation. Once sealed it never changes. */
export interface Transcript {
  id: string;
  appointmentId: string;
  patientId: string;
  practitionerUserId: string;
  status: 'RUNNING' | 'PAUSED' | 'SEALED';
  startedAt: string;
  durationS: number | null;
  isSimulated: boolean;
  segments: TranscriptSegment[];
  /** The fingerprint of the segments at the moment of sealing; a later reader compares it. */
  sha256: string | null;
}

/** By section: "motif", "symptomes", "diagnostic", "traitement", "conseils", "suivi". */
export type ReportContent = Record<string, string>;

/** What the professional writes about a consultation; once signed it is part of the record and never changes. */
export interface ConsultationReport {
  id: string;
  appointmentId: string;
  patientId: string;
  practitionerUserId: string;
  status: 'DRAFT' | 'SIGNED';
  content: ReportContent;
  /** Her own copy of the transcript, which nobody else reads. */
  workingText: string;
  aiAssisted: boolean;
  transcriptId: string | null;
  createdAt: string;
  signedAt: string | null;
  sha256: string | null;
}

/** One transcript or report that the patient's side lets one doctor read, until a day or until it is withdrawn. */
export interface ItemShare {
  id: string;
  patientId: string;
  itemType: 'TRANSCRIPT' | 'REPORT';
  itemId: string;
  granteeUserId: string;
  sharedByUserId: string;
  createdAt: string;
  expiresAt: string;
  revokedAt: string | null;
}

/** What one side of a consultation has answered to its transcription. */
export interface TranscriptionDecision {
  id: string;
  appointmentId: string;
  side: 'PRACTITIONER' | 'PATIENT';
  userId: string;
  accepted: boolean;
  /** Of the text that was shown. */
  consentVersion: string;
  minorInformed: boolean | null;
  minorOpinion: string | null;
  at: string;
}

/** A transcript that is being written, by its own id. */
export interface LiveTranscript {
  id: string;
  /** Where the words come from; it stays so until the end, whatever the operator changes meanwhile. */
  listensIn: 'ROOM' | 'PHONES';
  /** Null while it is paused. */
  runsSince: string | null;
}

/** A block of sound that a phone has sent. What was heard is not kept, only what a tester needs to know. */
export interface TranscriptSound {
  id: string;
  transcriptId: string;
  userId: string;
  offsetMs: number;
  lengthMs: number;
  /** Of 32767; nothing but silence is 0. */
  loudest: number;
  at: string;
}

export const transcriptionWays = {
  PHONES: 'By the sound that each phone sends',
  ROOM: 'By listening in the room itself',
  MISSING: 'Agreed upon, but without an engine',
  OFF: 'Not offered',
} as const;

/** What the operator has chosen; there is one row, or none as long as nothing was changed. */
export interface ConsultationSettings {
  id: string;
  transcription: keyof typeof transcriptionWays;
  consentVersion: string;
}

export const createTeleconsultationTables = () => ({
  transcripts: new Table<Transcript>(),
  consultationReports: new Table<ConsultationReport>(),
  itemShares: new Table<ItemShare>(),
  transcriptionDecisions: new Table<TranscriptionDecision>(),
  liveTranscripts: new Table<LiveTranscript>(),
  transcriptSounds: new Table<TranscriptSound>(),
  consultationSettings: new Table<ConsultationSettings>(),
});
