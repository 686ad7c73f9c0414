/*
 * Settles who may answer for the transcription of a consultation and whether it will take place.
 * Whatever concerns one appointment or transcript goes through mustTakePart, which also tells on
 * which side the caller stands. Answers are stored by side, and transcriptionState works out the
 * rest from them, the settings and the patient's age at each call, so no combined result is stored
 * that could go stale.
 */
import { fullAge } from '../../contract/family';
import type {
  ConsultationProcedures,
  TranscriptionStateRow,
} from '../../contract/teleconsultation/consultation';
import type { Appointment } from '../appointments/tables';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import type { Tables } from '../tables';
import { consentTexts } from './consent_texts';
import type { ConsultationSettings } from './tables';
import { pauseTranscript } from './transcripts';

/**
 * As long as there is no row, the last entry of consentTexts is the version in force. A text added
 * after it then becomes current at once, and an answer that names the earlier version is refused.
 */
export const settingsOf = ({ consultationSettings }: Tables): Readonly<ConsultationSettings> =>
  consultationSettings.get('settings') ?? {
    id: 'settings',
    transcription: 'PHONES',
    consentVersion: Object.keys(consentTexts).at(-1) ?? '',
  };

/** The appointment, and the side on which the caller stands; nobody else learns that it exists. */
export function mustTakePart(
  appointmentId: string,
  caller: Caller,
  { appointments }: Tables,
): { appointment: Readonly<Appointment>; side: 'PRACTITIONER' | 'PATIENT' } {
  const appointment = appointments.mustGet(appointmentId);
  // Asked first, so the practitioner counts as such even if she could also act for the patient.
  if (appointment.practitionerUserId === caller.userId) return { appointment, side: 'PRACTITIONER' };
  caller.mustActFor(appointment.patientId);
  return { appointment, side: 'PATIENT' };
}

const isMinor = ({ patientId }: Appointment, { tables, clock }: World): boolean => {
  const patient = tables.patients.get(patientId);
  // A patient who isn't found counts as an adult, and so does one who reaches full age today.
  return patient !== undefined && clock.ageOf(patient.dateOfBirth) < fullAge;
};

export function transcriptionState(appointmentId: string, caller: Caller, world: World) {
  const { tables } = world;
  const { appointment, side } = mustTakePart(appointmentId, caller, tables);
  const decisions = tables.transcriptionDecisions.where((each) => each.appointmentId === appointmentId);
  // Null means no answer yet and false a refusal. will_transcribe needs true from both sides, so
  // either of the two holds it back.
  const decisionOf = (one: typeof side) => decisions.find((each) => each.side === one)?.accepted ?? null;
  const transcript = tables.transcripts.find((each) => each.appointmentId === appointmentId);
  const { transcription, consentVersion } = settingsOf(tables);
  // If both sides accept but one answer gives the child's opinion as DISAGREES, will_transcribe is
  // still false.
  return {
    my_role: side,
    enabled: transcription !== 'OFF' && appointment.mode !== 'IN_PERSON',
    patient_decision: decisionOf('PATIENT'),
    practitioner_decision: decisionOf('PRACTITIONER'),
    will_transcribe:
      transcription !== 'OFF' &&
      decisionOf('PATIENT') === true &&
      decisionOf('PRACTITIONER') === true &&
      !decisions.some(({ minorOpinion }) => minorOpinion === 'DISAGREES'),
    transcript_id: transcript?.id ?? null,
    transcript_status: transcript?.status ?? null,
    is_minor: isMinor(appointment, world),
    consent_version: consentVersion,
  } satisfies TranscriptionStateRow;
}

/** Who agrees to a transcript, and what both sides then see of it. */
export const transcriptionProcedures: Implementation<
  Omit<ConsultationProcedures, 'start_appointment' | 'complete_appointment'>
> = {
  transcription_state: ({ p_appointment }, caller, _tables, world) =>
    transcriptionState(p_appointment, caller, world),

  teleconsult_consent_text(_params, caller, tables) {
    caller.mustBeSignedIn();
    return consentTexts[settingsOf(tables).consentVersion] ?? { fr: '', en: '' };
  },

  decide_transcription(answer, caller, tables, world) {
    const { p_appointment: appointmentId, p_accept: accepted, p_version: consentVersion } = answer;
    const { appointment, side } = mustTakePart(appointmentId, caller, tables);
    const state = transcriptionState(appointmentId, caller, world);
    const own = side === 'PRACTITIONER' ? state.practitioner_decision : state.patient_decision;
    // Compared with null so that a refusal is final too. The answer belongs to the side: a second
    // person who acts for the same patient can't answer again.
    if (own !== null) throw new Refusal('ALREADY_DECIDED', 409);
    if (consentVersion !== state.consent_version) throw new Refusal('CONSENT_VERSION_OUTDATED', 409);
    // Only an acceptance for a minor needs more: either side must confirm that the child was
    // informed, and the practitioner must also give the child's opinion. A refusal passes without
    // them.
    if (state.is_minor && accepted) {
      if (answer.p_minor_informed !== true) throw new Refusal('MINOR_INFORMATION_REQUIRED');
      if (side === 'PRACTITIONER' && !answer.p_minor_opinion) throw new Refusal('MINOR_OPINION_REQUIRED');
    }
    tables.transcriptionDecisions.insert({
      appointmentId,
      side,
      userId: caller.mustBeSignedIn(),
      accepted,
      consentVersion,
      minorInformed: answer.p_minor_informed,
      minorOpinion: answer.p_minor_opinion,
      at: world.clock.now(),
    });
    logAccess(world, caller, {
      patientId: appointment.patientId,
      action: accepted ? 'TRANSCRIPTION_CONSENT_GIVEN' : 'TRANSCRIPTION_CONSENT_REFUSED',
      itemId: appointmentId,
    });
    // Worked out anew, because the state above was read before this answer was stored.
    return transcriptionState(appointmentId, caller, world);
  },

  // Either side may pause or resume. The status is read again from the table afterwards, so asking
  // for the state that already holds simply returns it.
  transcript_pause({ p_transcript, p_pause }, caller, tables, world) {
    const transcript = tables.transcripts.mustGet(p_transcript);
    mustTakePart(transcript.appointmentId, caller, tables);
    pauseTranscript(transcript, p_pause, world);
    return { status: tables.transcripts.mustGet(p_transcript).status };
  },
};
