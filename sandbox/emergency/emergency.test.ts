import { afterAll, beforeAll, expect, test } from 'vitest';
import type { EmergencyCategory, EmergencyStatus } from '../../contract/emergency';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, type newDevice, signedInDevice } from '../test_client';

type Device = ReturnType<typeof newDevice>;

let sandbox: Sandbox;
let later = 0;
let patient: Device;
let nurse: Device;
let paramedic: Device;
let doctor: Device;

const signedIn = (account: string) => signedInDevice(sandbox, account);

beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + later });
  patient = await signedIn('patient');
  nurse = await signedIn('nurse');
  paramedic = await signedIn('paramedic');
  doctor = await signedIn('doctor');
});
afterAll(() => sandbox.close());

const hospital = { latitude: -4.3, longitude: 15.3 };
/** One hundredth of a degree is 1.1 km. */
const standAt = (device: Device, north: number | null) =>
  device.call('set_responder_availability', {
    p_available: true,
    p_lat: north === null ? null : hospital.latitude + north,
    p_lon: north === null ? null : hospital.longitude,
    p_share_location: north !== null,
  });

const trigger = (
  clientEventId: string,
  isLocated = true,
  p_for_self = true,
  p_category: EmergencyCategory = 'TRAUMA',
) =>
  patient.call('trigger_emergency', {
    p_client_event_id: clientEventId,
    p_category,
    p_description: null,
    p_share_location: isLocated,
    p_lat: isLocated ? hospital.latitude : null,
    p_lon: isLocated ? hospital.longitude : null,
    p_for_self,
  });

const report = (device: Device, p_event: string, p_status: EmergencyStatus, p_org: string | null = null) =>
  device.call('update_emergency_status', { p_event, p_status, p_note: null, p_org });

const statusOf = async (id: string) =>
  (await patient.rest.from('emergency_events').select('*').eq('id', id).single()).data;

const itemsOf = async (device: Device) =>
  (await device.call('professional_worklist'))
    .filter(({ kind }) => kind.startsWith('EMERGENCY'))
    .map(({ kind, patient_label, detail }) => ({ kind, patient_label, ...detail }));

const newsOf = async (device: Device) =>
  ((await device.rest.from('notifications').select('title_key')).data ?? []).map(
    ({ title_key }) => title_key,
  );

test('alerts reach further with time, until nobody is left and the dispatcher takes over', async () => {
  await standAt(nurse, 0.02);
  await standAt(paramedic, 0.1);
  const { event_id: id, ...answer } = await trigger('11111111-1111-4111-8111-111111111111');
  expect(answer).toEqual({
    responders_notified: 1,
    public_numbers: ['+243 600 000 112', '+243 600 000 118'],
  });
  expect(await itemsOf(nurse)).toMatchObject([{ kind: 'EMERGENCY', patient_label: null, distance_km: 2.2 }]);
  expect(await itemsOf(paramedic)).toEqual([]);
  // The answer to the first try may have been lost, and she corrects what she has said.
  expect((await trigger('11111111-1111-4111-8111-111111111111', true, true, 'BREATHING')).event_id).toBe(id);
  expect(await itemsOf(nurse)).toMatchObject([{ category: 'BREATHING' }]);

  later += 121_000;
  expect(await statusOf(id)).toMatchObject({ status: 'OPEN', wave: 2, zones_exhausted: false });
  expect(await itemsOf(paramedic)).toMatchObject([{ kind: 'EMERGENCY', distance_km: 11.1 }]);
  await nurse.call('decline_emergency', { p_event: id });
  await paramedic.call('decline_emergency', { p_event: id });
  expect(await itemsOf(nurse)).toEqual([]);

  later += 60_000;
  expect(await statusOf(id)).toMatchObject({ wave: 3, zones_exhausted: true });
  expect(await newsOf(patient)).toContain('notifEmergencyNoResponder');
  expect(await newsOf(doctor)).toContain('notifEmergencyNoResponderAdmin');
  const board = await doctor.call('emergency_regulation_board');
  expect(board).toEqual([
    {
      event_id: id,
      status: 'OPEN',
      category: 'BREATHING',
      zone_code: 'CD-KN-GOM',
      location_shared: true,
      wave: 3,
      radius_km: 50,
      zones_exhausted: true,
      waiting_minutes: 3,
      alerted: 2,
      declined: 2,
      notes: 0,
    },
  ]);

  await expect(nurse.call('emergency_regulation_board')).rejects.toThrow('FORBIDDEN');
  await expect(doctor.call('regulator_close', { p_event: id, p_note: 'Secours' })).rejects.toThrow(
    'REASON_REQUIRED',
  );
  await doctor.call('regulator_note', { p_event: id, p_note: 'Famille jointe' });
  expect(await doctor.call('emergency_regulation_board')).toMatchObject([{ notes: 1 }]);
  await doctor.call('regulator_close', { p_event: id, p_note: 'Conduite par sa famille' });
  expect(await statusOf(id)).toMatchObject({ status: 'CLOSED' });
  expect(await newsOf(patient)).toContain('notifEmergencyRegulated');
  expect(await doctor.call('emergency_regulation_board')).toEqual([]);
});

test('the first who accepts has it, writes with the patient, and hands her over', async () => {
  // Without positions the search goes by where people live: Gombe first, then the rest of Kinshasa.
  await standAt(nurse, null);
  await standAt(paramedic, null);
  const { event_id: id } = await trigger('22222222-2222-4222-8222-222222222222', false);
  expect(await itemsOf(nurse)).toMatchObject([{ kind: 'EMERGENCY', distance_km: null }]);
  later += 121_000;
  expect(await itemsOf(paramedic)).toHaveLength(1);

  const accept = (device: Device) => device.call('accept_emergency', { p_event: id });
  expect(await Promise.all([accept(nurse), accept(paramedic)])).toEqual([
    { accepted: true },
    { accepted: false },
  ]);
  expect(await accept(nurse)).toEqual({ accepted: true });
  expect(await newsOf(paramedic)).toContain('notifEmergencyTaken');
  expect(await itemsOf(paramedic)).toEqual([]);
  expect(await itemsOf(nurse)).toMatchObject([
    { kind: 'EMERGENCY_IN_PROGRESS', patient_label: 'Nsimba Makiese Grâce', status: 'ACCEPTED' },
  ]);
  expect(await patient.call('my_inbox')).toContainEqual(
    expect.objectContaining({ context: 'EMERGENCY', other_name: 'Ngalula Mbuyi Béatrice' }),
  );

  await expect(report(paramedic, id, 'ON_SITE')).rejects.toThrow('FORBIDDEN');
  await expect(report(nurse, id, 'HANDED_OVER', seedId('organisation HOSPITAL'))).rejects.toThrow(
    'NOT_ALLOWED',
  );
  await report(nurse, id, 'ON_SITE');
  await expect(report(patient, id, 'CANCELLED')).rejects.toThrow('NOT_ALLOWED');
  const beds = (await nurse.call('facility_capacity')) ?? [];
  expect(beds.map(({ is_stale }) => is_stale)).toEqual([false, false, true]);
  const hospital = await signedIn('hospital');
  await report(nurse, id, 'HANDED_OVER', beds.at(-1)?.org_id);
  expect(await newsOf(hospital)).not.toContain('notifEmergencyHandover');
  // The answer was lost, and she has chosen another one: that one is told.
  await report(nurse, id, 'HANDED_OVER', beds[0]?.org_id);
  expect(await statusOf(id)).toMatchObject({ status: 'HANDED_OVER' });
  expect(await newsOf(hospital)).toContain('notifEmergencyHandover');
  expect(await itemsOf(nurse)).toEqual([]);

  // The hospital finds who is coming, and takes her in.
  const expected = async () =>
    (
      await hospital.call('facility_planned_admissions', {
        p_org: beds[0]?.org_id ?? '',
        p_from: '2020-01-01',
      })
    )
      ?.filter(({ patient_label }) => patient_label.startsWith('Urgence'))
      .map(({ patient_label, status }) => [patient_label, status]);
  expect(await expected()).toEqual([['Urgence, avec Ngalula Mbuyi Béatrice', 'PLANNED']]);
  const wardDoctor = await signedIn('florence');
  expect(await newsOf(wardDoctor)).toContain('notifEmergencyHandover');
  expect(await wardDoctor.call('transfer_brief', { p_transfer: id })).toEqual({
    reason: 'Urgence (accident ou blessure), avec Ngalula Mbuyi Béatrice',
    patient_age_years: expect.any(Number),
    patient_sex: 'FEMALE',
  });
  const p_department = seedId(`department ${beds[0]?.org_id} EMERGENCY`);
  await wardDoctor.call('decide_transfer', { p_transfer: id, p_accept: true, p_department, p_note: null });
  expect(await expected()).toEqual([['Urgence, avec Ngalula Mbuyi Béatrice', 'ADMITTED']]);
  expect(await newsOf(patient)).toContain('notifHospitalAdmission');
});

test('whoever comes is told that it is the child after all, and reads the mother’s record no more', async () => {
  const eventId = '77777777-7777-4777-8777-777777777777';
  const { event_id: id } = await trigger(eventId);
  await nurse.call('accept_emergency', { p_event: id });
  const told = async () => (await newsOf(nurse)).filter((title) => title === 'notifEmergencyStatus').length;
  const before = await told();
  await trigger(eventId);
  expect(await told()).toBe(before);
  await trigger(eventId, true, false, 'PEDIATRIC');
  expect(await told()).toBe(before + 1);
  expect(await itemsOf(nurse)).toMatchObject([{ category: 'PEDIATRIC', patient_label: null }]);
  await report(patient, id, 'CANCELLED');
});

test('somebody whom nobody has identified is taken in all the same', async () => {
  const { event_id: id } = await trigger('44444444-4444-4444-8444-444444444444', true, false);
  await nurse.call('accept_emergency', { p_event: id });
  // The phone of whoever called may be dead by now; where it isn't, it writes the same message.
  const [conversation] = await nurse.call('my_inbox');
  const p_conv = conversation && 'id' in conversation ? conversation.id : '';
  const readPlace = async () =>
    (await nurse.call('read_conversation', { p_conv, p_before: null, p_before_id: null, p_limit: 5 })).map(
      ({ body }) => body,
    );
  expect(await readPlace()).toEqual(['Je suis ici : -4.3000, 15.3000']);
  await patient.call('send_message', {
    p_conv,
    p_body: 'Je suis ici : -4.3000, 15.3000',
    p_client_message_id: '44444444-4444-4444-8444-444444444444',
  });
  expect(await readPlace()).toHaveLength(1);
  await report(nurse, id, 'ON_SITE');
  const p_org = seedId('organisation HOSPITAL');
  await report(nurse, id, 'HANDED_OVER', p_org);
  const wardDoctor = await signedIn('florence');
  expect(await wardDoctor.call('transfer_brief', { p_transfer: id })).toMatchObject({
    patient_age_years: null,
    patient_sex: null,
  });
  // The hospital is full, and takes her after all.
  const refusal = { p_transfer: id, p_accept: false, p_department: null, p_note: 'Plus de lit' };
  await wardDoctor.call('decide_transfer', refusal);
  expect(await itemsOf(nurse)).toMatchObject([{ kind: 'EMERGENCY_IN_PROGRESS', status: 'ON_SITE' }]);
  await report(nurse, id, 'HANDED_OVER', p_org);
  // Whoever runs it says so among the planned stays, or that nobody has come.
  const manager = await signedIn('hospital');
  for (const p of [
    { status: 'CANCELLED', status_reason: 'Plus de lit' },
    { status: 'NO_SHOW', status_reason: null },
  ] as const) {
    await manager.call('save_planned_admission', { p_org, p_id: id, p });
    expect(await itemsOf(nurse)).toMatchObject([{ kind: 'EMERGENCY_IN_PROGRESS', status: 'ON_SITE' }]);
    await report(nurse, id, 'HANDED_OVER', p_org);
  }
  const p_department = seedId(`department ${p_org} INTERNAL_MEDICINE`);
  await wardDoctor.call('decide_transfer', { p_transfer: id, p_accept: true, p_department, p_note: null });
  expect(await wardDoctor.call('department_board', { p_department })).toContainEqual(
    expect.objectContaining({ label: 'Patient non identifié', age_years: null }),
  );
});

test('a patient who cancels is no longer looked for, and whoever was on the way is told', async () => {
  await standAt(paramedic, 0.02);
  const { event_id: id } = await trigger('33333333-3333-4333-8333-333333333333');
  const allergies = async () => (await paramedic.rest.from('allergies').select('substance')).data;
  expect(await allergies()).toEqual([]);
  await paramedic.call('accept_emergency', { p_event: id });
  // For as long as he helps her he sees what he mustn't give her.
  expect(await allergies()).toContainEqual({ substance: 'Pénicilline' });
  const [look] =
    (await patient.call('item_access_history', { p_patient: seedId('patient PATIENT'), p_limit: 1 })) ?? [];
  expect(look, 'and she reads that').toMatchObject({ action: 'CARD_READ' });
  await report(patient, id, 'CANCELLED');
  expect(await allergies()).toEqual([]);
  expect(await itemsOf(paramedic)).toEqual([]);
  expect(await newsOf(paramedic)).toContain('notifEmergencyStatus');
  await expect(report(paramedic, id, 'EN_ROUTE')).rejects.toThrow('NOT_ALLOWED');
});

test('when the approval of whoever is awaited ends, others are asked again, and the patient hears of it', async () => {
  for (const each of [nurse, paramedic]) await standAt(each, 0.02);
  const { event_id: id } = await trigger('99999999-9999-4999-8999-999999999999');
  await paramedic.call('accept_emergency', { p_event: id });
  const alertsOf = async () => (await newsOf(nurse)).filter((key) => key === 'notifEmergencyAlert').length;
  const before = await alertsOf();
  await decide(sandbox, 'expire_application', 'Kambale Muhindo', { reason: 'Échue' });
  expect(await statusOf(id)).toMatchObject({ status: 'OPEN' });
  expect(await alertsOf()).toBe(before + 1);
  expect(await newsOf(patient)).toContain('notifEmergencyStatus');
});
