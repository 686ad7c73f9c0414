import type {
  ConsultationProcedures,
  ConsultationRequests,
} from '../../contract/teleconsultation/consultation';
import { callToConsultation } from '../appointments/immediate';
import { isOpenNow } from '../appointments/upcoming';
import { placeInRoom } from '../call_service/place_in_room';
import type { Implementation, Requests } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { writeEvent } from '../record/clinical_events';
import { nextWords } from './simulated_words';
import { mustTakePart, settingsOf, transcriptionState } from './transcription';
import { patientSpeaker, sealTranscript } from './transcripts';

/** What the professional begins and ends. */
export const consultationProcedures: Implementation<
  Pick<ConsultationProcedures, 'start_appointment' | 'complete_appointment'>
> = {
  start_appointment({ p_appt }, caller, tables, world) {
    const { appointment, side } = mustTakePart(p_appt, caller, tables);
    // An approval may have expired while she had the page open.
    caller.must(side === 'PRACTITIONER' && caller.isVerifiedProfessional());
    const { status, startedAt, startsAt } = appointment;
    if (status !== 'confirmed' || startedAt) throw new Refusal('INVALID_APPOINTMENT_TRANSITION', 409);
    if (!isOpenNow(startsAt, world.clock)) throw new Refusal('OUTSIDE_APPOINTMENT_WINDOW', 409);
    tables.appointments.update(p_appt, { startedAt: world.clock.now() });
    callToConsultation(world, appointment);
    return null;
  },

  complete_appointment({ p_appt, p_summary }, caller, tables, world) {
    const { appointment, side } = mustTakePart(p_appt, caller, tables);
    caller.must(side === 'PRACTITIONER');
    if (appointment.status !== 'confirmed') throw new Refusal('INVALID_APPOINTMENT_TRANSITION', 409);
    if (p_summary.trim() === '') throw new Refusal('SUMMARY_REQUIRED');
    tables.appointments.update(p_appt, { status: 'completed' });
    const { patientId, practitionerUserId: userId, mode, reason, startedAt, startsAt } = appointment;
    const kind = mode === 'IN_PERSON' ? 'Consultation' : 'Téléconsultation';
    writeEvent(world, {
      patientId,
      type: 'ENCOUNTER',
      label: [kind, reason].filter(Boolean).join(' : '),
      occurredAt: startedAt ?? startsAt,
      userId,
    });
    const transcript = tables.transcripts.find(({ appointmentId }) => appointmentId === p_appt);
    if (transcript) sealTranscript(transcript, caller, world);
    return null;
  },
};

const loudestOf = (sound: Uint8Array): number => {
  const samples = new DataView(sound.buffer, sound.byteOffset, sound.byteLength);
  let loudest = 0;
  for (let at = 0; at + 1 < sound.byteLength; at += 2) {
    loudest = Math.max(loudest, Math.abs(samples.getInt16(at, true)));
  }
  return loudest;
};

const bytesInMillisecond = 32;

export const consultationRequests: Requests<ConsultationRequests> = {
  'POST /appointments/{id}/join'({ parts }, caller, tables, world) {
    const { appointment } = mustTakePart(parts.id, caller, tables);
    const { id, mode, status, startsAt, startedAt } = appointment;
    const isOpen = status === 'confirmed' && (startedAt !== null || isOpenNow(startsAt, world.clock));
    if (!isOpen || mode === 'IN_PERSON') throw new Refusal('OUTSIDE_APPOINTMENT_WINDOW', 409);
    if (tables.callSettings.get('calls')?.hasProvider === false)
      throw new Refusal('CALL_PROVIDER_NOT_CONFIGURED', 503);
    const userId = caller.mustBeSignedIn();
    const name = tables.profiles.get(userId)?.fullName ?? '';
    const live = tables.liveTranscripts.get(transcriptionState(id, caller, world).transcript_id);
    const listensIn = live?.listensIn ?? settingsOf(tables).transcription;
    const place = placeInRoom(world, { room: `appointment-${id}`, userId, name });
    return { ...place, mode, server_transcription: listensIn === 'ROOM' };
  },

  'POST /appointments/{id}/transcription/start'({ parts }, caller, tables, world) {
    const { appointment, side } = mustTakePart(parts.id, caller, tables);
    caller.must(side === 'PRACTITIONER');
    const { will_transcribe, transcript_id } = transcriptionState(parts.id, caller, world);
    if (!will_transcribe) throw new Refusal('TRANSCRIPTION_NOT_CONSENTED', 409);
    const { transcription } = settingsOf(tables);
    if (transcription === 'MISSING') throw new Refusal('STT_PROVIDER_NOT_CONFIGURED', 503);
    const begun = tables.liveTranscripts.get(transcript_id);
    if (begun) return { server_transcription: begun.listensIn === 'ROOM' };
    if (appointment.status !== 'confirmed' || transcript_id) throw new Refusal('TRANSCRIPT_SEALED', 409);
    const startedAt = world.clock.now();
    const { id } = tables.transcripts.insert({
      appointmentId: parts.id,
      patientId: appointment.patientId,
      practitionerUserId: appointment.practitionerUserId,
      status: 'RUNNING',
      startedAt,
      durationS: null,
      isSimulated: true,
      segments: [],
      sha256: null,
    });
    const listensIn = transcription === 'ROOM' ? 'ROOM' : 'PHONES';
    tables.liveTranscripts.insert({ id, listensIn, runsSince: startedAt });
    return { server_transcription: listensIn === 'ROOM' };
  },

  'POST /appointments/{id}/transcription/audio?offset_ms={offset}'({ parts, body }, caller, tables, world) {
    const { side } = mustTakePart(parts.id, caller, tables);
    const transcript = tables.transcripts.find(({ appointmentId }) => appointmentId === parts.id);
    if (!transcript) throw new Refusal('TRANSCRIPTION_NOT_CONSENTED', 409);
    if (transcript.status === 'SEALED') throw new Refusal('TRANSCRIPT_SEALED', 409);
    const loudest = loudestOf(body);
    tables.transcriptSounds.insert({
      transcriptId: transcript.id,
      userId: caller.mustBeSignedIn(),
      offsetMs: Number(parts.offset),
      lengthMs: body.byteLength / bytesInMillisecond,
      loudest,
      at: world.clock.now(),
    });
    // What was still on its way when somebody paused isn't written either.
    if (loudest === 0 || transcript.status === 'PAUSED') return null;
    const speaker = side === 'PRACTITIONER' ? side : patientSpeaker(world, transcript);
    const segments = [...transcript.segments, ...nextWords(transcript.segments, speaker)];
    tables.transcripts.update(transcript.id, { segments });
    return null;
  },
};
