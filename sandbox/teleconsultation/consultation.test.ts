import { afterEach, beforeEach, expect, test } from 'vitest';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';

let sandbox: Sandbox;
let later = 0;
beforeEach(async () => {
  later = 0;
  sandbox = await startSandbox({ now: () => Date.now() + later });
});
afterEach(() => sandbox.close());

/** A doctor who has called somebody to a consultation, and the phone of the patient's side. */
async function meet(patient = 'PATIENT') {
  const [mother, doctor] = [newDevice(sandbox), newDevice(sandbox)];
  await mother.signIn('patient@tuvela.test');
  await doctor.signIn('doctor@tuvela.test');
  const id = await doctor.call('start_immediate_consultation', {
    p_patient: seedId(`patient ${patient}`),
    p_mode: 'VIDEO',
    p_reason: null,
  });
  const answer = { p_appointment: id, p_accept: true, p_minor_informed: null, p_minor_opinion: null };
  const state = () => mother.call('transcription_state', { p_appointment: id });
  const p_version = (await state()).consent_version ?? '';
  const startTranscript = () => doctor.request(`/appointments/${id}/transcription/start`, {});
  return { id, mother, doctor, state, startTranscript, yes: { ...answer, p_version } };
}

test('nothing is transcribed before both sides have agreed to the present text', async () => {
  const { mother, doctor, yes, state, startTranscript } = await meet();
  await doctor.call('decide_transcription', yes);
  expect(await (await startTranscript()).json()).toEqual({ error: 'TRANSCRIPTION_NOT_CONSENTED' });
  await decide(sandbox, 'set_consent_text', '2026-03');
  await expect(mother.call('decide_transcription', yes)).rejects.toThrow('CONSENT_VERSION_OUTDATED');
  await mother.call('decide_transcription', { ...yes, p_version: '2026-03' });
  await expect(mother.call('decide_transcription', yes)).rejects.toThrow('ALREADY_DECIDED');
  expect(await state()).toMatchObject({ my_role: 'PATIENT', will_transcribe: true, transcript_id: null });
  expect((await startTranscript()).status).toBe(200);
  expect(await state()).toMatchObject({ transcript_status: 'RUNNING' });
});

test.each([
  ['DISAGREES', false],
  ['UNABLE_TO_EXPRESS', true],
] as const)('a child is told, and asked by the doctor; who %s is transcribed: %s', async (opinion, is) => {
  const { mother, doctor, yes, state } = await meet('Nathan');
  await expect(mother.call('decide_transcription', yes)).rejects.toThrow('MINOR_INFORMATION_REQUIRED');
  const informed = { ...yes, p_minor_informed: true };
  await mother.call('decide_transcription', informed);
  await expect(doctor.call('decide_transcription', informed)).rejects.toThrow('MINOR_OPINION_REQUIRED');
  await doctor.call('decide_transcription', { ...informed, p_minor_opinion: opinion });
  expect(await state()).toMatchObject({ is_minor: true, will_transcribe: is });
});

test('what phones send is written down unless it is paused, and sealed with the end', async () => {
  const { id, mother, doctor, yes, state, startTranscript } = await meet();
  await mother.call('decide_transcription', yes);
  await doctor.call('decide_transcription', yes);
  expect(await (await startTranscript()).json()).toEqual({ server_transcription: false });
  const send = async (samples: number[]) => {
    const body = new Blob([new Int16Array(samples)], { type: 'audio/l16;rate=16000;channels=1' });
    const path = `/appointments/${id}/transcription/audio?offset_ms=5000`;
    return (await mother.request(path, body)).status;
  };
  const p_transcript = (await state()).transcript_id ?? '';
  await send([0, -900]);
  await send([0, 0]);
  expect(await doctor.call('transcript_pause', { p_transcript, p_pause: true })).toEqual({
    status: 'PAUSED',
  });
  await send([700]);
  const heard = await (await fetch(`${sandbox.url}/operator/transcript_sounds`)).json();
  expect(heard.map(({ loudest }: { loudest: number }) => loudest)).toEqual([700, 0, 900]);

  const end = { p_appt: id, p_summary: 'Terminée' };
  await expect(mother.call('complete_appointment', end)).rejects.toThrow('FORBIDDEN');
  await expect(doctor.call('complete_appointment', { ...end, p_summary: ' ' })).rejects.toThrow('SUMMARY');
  await doctor.call('complete_appointment', end);
  expect(await state()).toMatchObject({ transcript_status: 'SEALED' });
  const [newest] = await mother.call('read_patient_timeline', {
    p_patient: seedId('patient PATIENT'),
    p_purpose: 'READ',
    p_before: null,
    p_before_id: null,
    p_limit: 1,
  });
  expect(newest).toMatchObject({ entry_type: 'ENCOUNTER', label: 'Téléconsultation' });
  expect(await send([700])).toBe(409);
  const read = await mother.call('get_transcript', { p_transcript, p_purpose: 'READ' });
  expect(read).toMatchObject({
    is_simulated: true,
    seal: { sealed: true, intact: true },
    segments: [
      { kind: 'SPEECH', speaker: 'PATIENT' },
      { kind: 'EVENT', text: 'Transcription en pause' },
    ],
  });
  await expect(mother.call('transcript_pause', { p_transcript, p_pause: false })).rejects.toThrow('SEALED');
  expect((await mother.request(`/appointments/${id}/join`, {})).status).toBe(409);
});

test('an engine in the room itself writes down what is said between pauses', async () => {
  await decide(sandbox, 'set_transcription', 'room itself');
  const { id, mother, doctor, yes, state, startTranscript } = await meet();
  for (const device of [mother, doctor]) await device.call('decide_transcription', yes);
  await startTranscript();
  const joined = await mother.request(`/appointments/${id}/join`, {});
  expect(await joined.json()).toMatchObject({ mode: 'VIDEO', server_transcription: true });
  const p_transcript = (await state()).transcript_id ?? '';
  later = 11_000;
  await mother.call('transcript_pause', { p_transcript, p_pause: true });
  later = 60_000;
  await doctor.call('complete_appointment', { p_appt: id, p_summary: 'Terminée' });
  const read = await mother.call('get_transcript', { p_transcript, p_purpose: 'READ' });
  expect(read).toMatchObject({
    duration_s: 60,
    segments: [{ speaker: 'PRACTITIONER' }, { speaker: 'PATIENT' }, { kind: 'EVENT' }],
  });
});

test('a consultation begins once, around its time, and only its two sides come in', async () => {
  const { mother, doctor } = await meet();
  const upcoming = async () => (await doctor.call('my_upcoming_consultations')) ?? [];
  const p_appt = (await upcoming()).find(({ reason }) => reason === 'Première consultation')?.id ?? '';
  await expect(doctor.call('start_appointment', { p_appt })).rejects.toThrow('OUTSIDE_APPOINTMENT_WINDOW');
  expect((await mother.request(`/appointments/${p_appt}/join`, {})).status).toBe(403);
  const startsAt = (await upcoming()).find(({ id }) => id === p_appt)?.starts_at ?? '';
  later = Date.parse(startsAt) - Date.now();
  await doctor.signIn('doctor@tuvela.test');
  await doctor.call('start_appointment', { p_appt });
  await expect(doctor.call('start_appointment', { p_appt })).rejects.toThrow(
    'INVALID_APPOINTMENT_TRANSITION',
  );
  expect((await upcoming()).find(({ id }) => id === p_appt)).toMatchObject({ started: true });
});
