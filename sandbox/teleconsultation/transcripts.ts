/*
 * Pauses, resumes and seals transcripts. Sentences heard in the room aren't stored as time passes:
 * heardInRoom works them out from runsSince at the moment of pausing or sealing, and they are then
 * added to the stored segments. Clearing runsSince or removing the live row afterwards keeps the
 * same stretch from being counted twice.
 */
import type { Caller } from '../engine/caller';
import { Refusal } from '../engine/refusal';
import { fingerprint } from '../engine/seal';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import { nextWords } from './simulated_words';
import type { LiveTranscript, Transcript, TranscriptSegment } from './tables';

const secondsSince = (moment: string, { clock }: World): number =>
  Math.max(0, (Date.parse(clock.now()) - Date.parse(moment)) / 1000);

const timeOfSentence = 5;

const event = (text: string): TranscriptSegment => ({ kind: 'EVENT', speaker: null, text });

/** Of the patient, or of whoever sits beside a child. */
export const patientSpeaker = ({ tables }: World, { patientId }: Pick<Transcript, 'patientId'>) =>
  tables.patients.get(patientId)?.userId ? 'PATIENT' : 'REPRESENTATIVE';

/** What an engine in the room itself has written since the transcript last began to run. */
function heardInRoom(transcript: Transcript, live: LiveTranscript | undefined, world: World) {
  if (live?.listensIn !== 'ROOM' || live.runsSince === null) return [];
  const heard: TranscriptSegment[] = [];
  // One sentence for every five full seconds: 17 seconds give three, from the practitioner, the
  // patient's side and the practitioner again.
  const sentences = Math.floor(secondsSince(live.runsSince, world) / timeOfSentence);
  for (let count = 0; count < sentences; count += 1) {
    const speaker = count % 2 === 0 ? 'PRACTITIONER' : patientSpeaker(world, transcript);
    // The sentences of this round are passed along too, or a speaker would repeat the same one.
    heard.push(...nextWords([...transcript.segments, ...heard], speaker));
  }
  return heard;
}

export function pauseTranscript(transcript: Transcript, pauses: boolean, world: World): void {
  const { tables, clock } = world;
  if (transcript.status === 'SEALED') throw new Refusal('TRANSCRIPT_SEALED', 409);
  // Without this, asking twice for a pause would write a second pause event.
  if (pauses === (transcript.status === 'PAUSED')) return;
  const heard = heardInRoom(transcript, tables.liveTranscripts.get(transcript.id), world);
  const change = event(pauses ? 'Transcription en pause' : 'Transcription reprise');
  tables.transcripts.update(transcript.id, {
    status: pauses ? 'PAUSED' : 'RUNNING',
    segments: [...transcript.segments, ...heard, change],
  });
  tables.liveTranscripts.update(transcript.id, { runsSince: pauses ? null : clock.now() });
}

/** From then on nobody changes it any more. */
export function sealTranscript(transcript: Transcript, caller: Caller, world: World): void {
  // Sealing again is silently ignored, unlike pausing a sealed transcript, so the first
  // fingerprint and duration stay.
  if (transcript.status === 'SEALED') return;
  const { tables } = world;
  const { id, patientId, startedAt } = transcript;
  const segments = [
    ...transcript.segments,
    ...heardInRoom(transcript, tables.liveTranscripts.get(id), world),
  ];
  // The fingerprint covers the last sentences as well, since it is taken of the list being stored.
  // The duration runs from the start and includes pauses.
  tables.transcripts.update(id, {
    status: 'SEALED',
    segments,
    durationS: Math.round(secondsSince(startedAt, world)),
    sha256: fingerprint(segments),
  });
  tables.liveTranscripts.remove(id);
  logAccess(world, caller, { patientId, action: 'TRANSCRIPT_SEALED', itemId: id });
}
