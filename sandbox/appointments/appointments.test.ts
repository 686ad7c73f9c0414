import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { newDevice, signedInDevice } from '../test_client';

let sandbox: Sandbox;
let later = 0;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + later });
});
afterAll(() => sandbox.close());

const signedIn = (account: string) => signedInDevice(sandbox, account);

test('both sides see a teleconsultation, which opens one hour before its time and ends two hours after', async () => {
  const seenBy = async (account: string) =>
    (await (await signedIn(account)).call('my_upcoming_consultations'))?.find(({ mode }) => mode === 'AUDIO');
  const seen = await seenBy('patient');
  expect(seen).toMatchObject({ other: 'Mukendi Ilunga Sarah', i_am_doctor: false, can_start: false });
  expect(await seenBy('sarah')).toEqual({ ...seen, other: 'Nsimba Makiese Grâce', i_am_doctor: true });

  const minutesUntil = (Date.parse(seen?.starts_at ?? '') - Date.now()) / 60_000;
  later = (minutesUntil - 59) * 60_000;
  expect(await seenBy('patient')).toMatchObject({ can_start: true });
  later = (minutesUntil + 121) * 60_000;
  expect(await seenBy('patient')).toBeUndefined();
  later = 0;
});

test('appointments are read by the two who have them, and by nobody else', async () => {
  const read = async (account: string) => {
    const { data } = await (await signedIn(account)).rest.from('appointments').select('id, reason');
    return (data ?? []).map(({ reason }) => reason);
  };
  expect(await read('nurse')).toContain('Pansement de la main');
  expect(await read('patient')).toContain('Pansement de la main');
  expect(await read('midwife')).not.toContain('Pansement de la main');
  expect(await newDevice(sandbox).rest.from('appointments').select('id')).toMatchObject({ data: [] });
});

test('both sides read about which child an appointment and its conversation are', async () => {
  const [mother, doctor] = [await signedIn('patient'), await signedIn('annie')];
  const p_appt = await mother.call('request_immediate_consultation', {
    p_patient: seedId('patient Daniella'),
    p_doctor: seedDoctorId('Annie'),
    p_mode: 'VIDEO',
    p_reason: 'Fièvre',
  });
  const reasonFor = async (device: typeof mother) =>
    (await device.rest.from('appointments').select('reason').eq('id', p_appt).single()).data?.reason;
  expect(await reasonFor(mother)).toBe('Fièvre');
  expect(await reasonFor(doctor)).toMatch(/^Fièvre · .*Daniella$/);
  await doctor.call('respond_appointment', { p_appt, p_accept: true, p_reason: null });
  const upcoming = await mother.call('my_upcoming_consultations');
  expect(upcoming?.find(({ id }) => id === p_appt)?.reason).toMatch(/^Fièvre · .*Daniella$/);

  const conversation = await mother.call('open_appointment_conversation', { p_appointment: p_appt });
  for (const device of [mother, doctor]) {
    const inbox = await device.call('my_inbox');
    expect(inbox).toContainEqual(
      expect.objectContaining({
        id: conversation,
        subject: expect.stringMatching(/^Rendez-vous · .*Daniella$/),
      }),
    );
  }
});

test.each([
  ['patient', { patient: true, active: true, pending: false }],
  ['nurse', { patient: true, active: false, pending: true }],
  ['midwife', { patient: true, active: false, pending: false }],
  ['hospital', { patient: false, active: false, pending: false }],
])('%s has or hasn’t a general doctor', async (account, status) => {
  expect(await (await signedIn(account)).call('my_general_doctor_status')).toEqual(status);
});

test('patients can ask for the times that a doctor’s approved application tells', async () => {
  const [patient, doctor] = [await signedIn('patient'), await signedIn('sarah')];
  const weekAfter = async (schedule: string, kinds = ['IN_PERSON'], schedule_days = ['Mardi']) => {
    await doctor.call('save_professional_application', {
      p_profession: 'DOCTOR',
      p_license_number: null,
      p_licensing_body: null,
      p_specialty: null,
      p_zone_code: null,
      p_languages: ['fr'],
      p_details: { schedule, schedule_days, consultation_modes: kinds },
    });
    const week = await patient.call('practitioner_week', { p_practitioner: seedDoctorId('Sarah') });
    return week?.map(({ weekday, start, end, modes }) => [weekday, start, end, ...modes].join(' '));
  };
  expect(await weekAfter('08:00 – 16:00')).toEqual(['2 08:00 16:00 IN_PERSON']);
  expect(await weekAfter('8h à 12h30', ['TELECONSULTATION'])).toEqual(['2 08:00 12:30 VIDEO AUDIO']);
  expect(await weekAfter('08:00 – 16:00', ['IN_PERSON'], ['24 h/24'])).toHaveLength(7);
  for (const hours of ['8h-12h et 14h-17h', '8-12h et 14-17h', '8h-12, 14-17']) {
    expect(await weekAfter(hours)).toEqual(['2 08:00 12:00 IN_PERSON', '2 14:00 17:00 IN_PERSON']);
  }
  for (const hours of ['', 'le matin', '8h', '16:00 – 08:00', '8h-12h et 14h']) {
    expect(await weekAfter(hours)).toEqual([]);
  }
  expect(await weekAfter('08:00 – 16:00', [])).toEqual([]);
});

test('a slot is taken by who asks first, and free again once she is declined', async () => {
  const [patient, paramedic, doctor] = [
    await signedIn('patient'),
    await signedIn('paramedic'),
    await signedIn('doctor'),
  ];
  const offer = { p_practitioner: seedUserId('DOCTOR'), p_mode: 'VIDEO' } as const;
  const p_day = new Date(Date.now() + 3 * 86_400_000).toISOString().slice(0, 10);
  const free = () => patient.call('available_slots', { ...offer, p_day });
  const count = async () =>
    (await patient.call('available_days', { ...offer, p_from: p_day, p_days: 1 }))[0]?.free_slots;
  const [first] = await free();
  const p_starts_at = first?.starts_at ?? '';
  const before = await count();
  const ask = (device: typeof patient, name: string) =>
    device.call('request_appointment', {
      ...offer,
      p_patient: seedId(`patient ${name}`),
      p_starts_at,
      p_reason: null,
    });

  const p_appt = await ask(patient, 'PATIENT');
  expect(await free()).not.toContainEqual(first);
  expect(await count()).toBe((before ?? 0) - 1);
  await expect(ask(paramedic, 'PARAMEDIC')).rejects.toThrow('SLOT_ALREADY_TAKEN');
  await expect(ask(paramedic, 'PATIENT')).rejects.toThrow('FORBIDDEN');

  const answer = { p_appt, p_accept: false };
  await expect(patient.call('respond_appointment', { ...answer, p_reason: 'Non' })).rejects.toThrow(
    'FORBIDDEN',
  );
  await doctor.call('respond_appointment', { ...answer, p_reason: 'Absent' });
  await expect(patient.call('confirm_appointment', { p_appt })).rejects.toThrow('INVALID_APPOINTMENT');
  expect(await free()).toContainEqual(first);
});

test('an immediate request that no doctor answers is cancelled after 15 minutes', async () => {
  const patient = await signedIn('patient');
  const id = await patient.call('request_immediate_consultation', {
    p_patient: seedId('patient PATIENT'),
    p_doctor: seedUserId('DOCTOR'),
    p_mode: 'AUDIO',
    p_reason: null,
  });
  const status = async () =>
    (await patient.rest.from('appointments').select('status').eq('id', id).single()).data?.status;
  later = 14 * 60_000;
  expect(await status()).toBe('requested');
  later = 16 * 60_000;
  expect(await status()).toBe('cancelled');
  later = 0;
});

test('where a patient was waited for in vain, the consultation begins anew at its other time', async () => {
  const [patient, doctor] = [await signedIn('patient'), await signedIn('doctor')];
  const upcoming = async () =>
    (await patient.call('my_upcoming_consultations'))?.find(({ reason }) => reason === 'Suivi de la tension');
  const p_appt = (await upcoming())?.id ?? '';
  const begin = async () => {
    await doctor.call('start_appointment', { p_appt });
    const { data } = await patient.rest.from('notifications').select('payload, title_key');
    return data?.filter(({ payload }) => payload?.appointment_id === p_appt).length;
  };
  const calls = (await begin()) ?? 0;
  const p_new_start = new Date(Date.now() + 30 * 60_000).toISOString();
  await doctor.call('propose_appointment_change', {
    p_appt,
    p_new_start,
    p_mode: 'VIDEO',
    p_reason: 'Absente',
  });
  const { data: others } = await doctor.rest.from('appointments').select('id').eq('status', 'requested');
  const other = { p_appt: others?.[0]?.id ?? '', p_new_start, p_mode: 'VIDEO' as const, p_reason: 'Garde' };
  await expect(doctor.call('propose_appointment_change', other)).rejects.toThrow('SLOT_ALREADY_TAKEN');
  await patient.call('confirm_appointment', { p_appt });
  expect(await upcoming()).toMatchObject({ started: false });
  expect(await begin()).toBe(calls + 1);
});

test('a doctor reads who asks for her, also without being let into the record', async () => {
  const [patient, doctor] = [await signedIn('patient'), await signedIn('doctor')];
  const p_patient = seedId('patient PATIENT');
  const asked = async () =>
    (await doctor.rest.from('appointments').select('reason').eq('status', 'requested')).data;
  expect(await asked()).toContainEqual({ reason: 'Renouveler mon ordonnance' });
  await patient.call('end_professional_access', { p_patient, p_member: seedUserId('DOCTOR') });
  expect(await asked()).toContainEqual({ reason: 'Renouveler mon ordonnance · Nsimba Makiese Grâce' });
});
