import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { medicineId } from '../pharmacy/medicine_id';
import { seedPhotoCaseId } from '../photos/seeds';
import { type Sandbox, startSandbox } from '../server';
import { createTables } from '../tables';
import { decide, signedInDevice } from '../test_client';
import { seedMissionId } from '../transport/seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const p_patient = seedId('patient PATIENT');

test('whose approval has ended signs nothing any more, and nobody writes to her in vain', async () => {
  const [doctor, patient] = [
    await signedInDevice(sandbox, 'sarah'),
    await signedInDevice(sandbox, 'patient'),
  ];
  const item = {
    catalog_id: medicineId('IBU-400-CP'),
    require_catalog: true as const,
    medication_name: 'Ibuprofène',
    strength: '400 mg',
    form: 'Comprimé',
    dose_text: '1 comprimé',
    frequency_text: '1 fois par jour (08:00)',
    times_per_day: 1,
    dose_times: ['08:00'],
    quantity: 10,
    quantity_unit: 'comprimés',
  };
  const write = (changes: object) =>
    doctor.call('create_prescription', { p_patient, p_items: [{ ...item, ...changes }], p_valid_days: 30 });
  await expect(write({ dose_times: ['24:30'] })).rejects.toThrow('FIELDS_MISSING');
  await expect(write({ duration_days: 3_000_000 })).rejects.toThrow('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  const version = await write({});
  const { data } = await doctor.auth.getUser();
  const p_conv = await patient.call('start_care_conversation', {
    p_patient,
    p_professional: data.user?.id ?? '',
    p_kind: 'CLINICAL',
    p_subject: 'Tension',
  });

  await decide(sandbox, 'suspend_application', 'Mukendi Ilunga Sarah', { reason: 'Diplôme contesté' });
  expect((await doctor.request(`/prescriptions/versions/${version?.version_id}/sign`, {})).status).toBe(403);
  await expect(
    patient.call('send_message', { p_conv, p_body: 'J’ai 18', p_client_message_id: crypto.randomUUID() }),
  ).rejects.toThrow('CONVERSATION_CLOSED');
  await expect(
    doctor.call('send_message', {
      p_conv,
      p_body: 'Doublez la dose',
      p_client_message_id: crypto.randomUUID(),
    }),
  ).rejects.toThrow('CONVERSATION_CLOSED');
});

test('whose approval has ended neither silences a critical result nor keeps a task', async () => {
  const doctor = await signedInDevice(sandbox, 'florence');
  const alerts = (await doctor.call('my_alert_center')) ?? [];
  const p_alert = alerts.find(({ kind }) => kind === 'CRITICAL_RESULT')?.id ?? '';
  const p_task = (await doctor.call('my_task_board', { p_scope: 'CREATED' }))?.[0]?.id ?? '';
  await doctor.call('care_task_history', { p_task });

  await decide(sandbox, 'suspend_application', 'Zola Nlandu Florence', { reason: 'Diplôme contesté' });
  await expect(doctor.call('acknowledge_critical_result', { p_alert, p_note: '' })).rejects.toThrow(
    'FORBIDDEN',
  );
  await expect(doctor.call('care_task_history', { p_task })).rejects.toThrow('FORBIDDEN');
});

test.each([
  ['pharmacy', 'pharmacy_orders_inbox', seedId('organisation PHARMACY')],
  ['ambulance', 'transport_board', seedId('organisation AMBULANCE')],
  ['insurance', 'insurer_enrollments', seedId('organisation INSURANCE')],
])('a suspended organisation reads of nobody any more: %s', async (account, name, p_org) => {
  const device = await signedInDevice(sandbox, account);
  const ask = async () => (await device.anyRest.schema('app').rpc(name, { p_org })).error?.message;
  expect(await ask()).toBeUndefined();
  await decide(sandbox, 'suspend_application', p_org, { reason: 'Licence échue' });
  expect(await ask()).toBe('FORBIDDEN');
});

function sownWorld() {
  const tables = createTables();
  const clock = new Clock(() => Date.parse('2026-03-02T10:00:00Z'));
  const world = new World(everything, tables, clock, new FileStore(tables));
  everything.sowSeeds(world);
  return world;
}

test.each([
  ['expire_application', seedUserId('DOCTOR')],
  ['suspend_account', 'doctor@tuvela.test'],
])('nobody waits for a doctor or an ambulance that may not come any more: %s', (decision, subject) => {
  const world = sownWorld();
  const { tables, clock } = world;
  const doctor = seedUserId('DOCTOR');
  const statusOf = (reason: string) => tables.appointments.find((each) => each.reason === reason)?.status;
  const count = tables.notifications.all().length;
  const { id: payment } = tables.payments.insert({
    subscriptionId: seedId('subscription PARAMEDIC PRIVATE_DOCTOR_USD'),
    userId: seedUserId('PARAMEDIC'),
    idempotencyKey: 'a month with the doctor',
    amountMinor: 2500,
    currency: 'USD',
    status: 'pending',
    expiresAt: clock.now({ days: 2 }),
    phone: null,
    code: '12345678',
    collectedBy: null,
    paidBy: [],
    createdAt: clock.now(),
  });

  everything.decisions[decision]?.decide(subject, world, {});
  everything.decisions.suspend_application?.decide(seedId('organisation AMBULANCE'), world, {});
  everything.goOn(world);
  expect(statusOf('Suivi de la tension')).toBe('cancelled');
  // Until then he may have renewed his approval.
  expect(statusOf('Renouveler mon ordonnance')).toBe('requested');
  expect(tables.payments.get(payment)?.status).toBe('failed');
  // The patient can show her wound to another doctor.
  expect(tables.photoCases.get(seedPhotoCaseId('wound'))?.status).toBe('OPEN');
  expect(tables.transportMissions.get(seedMissionId('dialysis'))?.status).toBe('CANCELLED');
  expect(tables.transportMissions.get(seedMissionId('to the hospital'))?.status).toBe('ASSIGNED');
  expect(tables.outbox.find(({ text }) => text.includes('vos rendez-vous'))?.to).toBe('doctor@tuvela.test');
  const told = tables.notifications.all().slice(count);
  expect(told.map(({ userId, titleKey }) => [userId, titleKey])).toEqual(
    expect.arrayContaining([
      [seedUserId('PATIENT'), 'notifAppointmentDeclined'],
      [doctor, 'notifTransportStatus'],
    ]),
  );
});

test('another crew is asked for once nobody of the first one may come, but not while they carry the patient', () => {
  const world = sownWorld();
  const { transportMissions, vehicles } = world.tables;
  const id = seedMissionId('to the hospital');
  const { vehicleId, crewUserIds } = transportMissions.mustGet(id);
  const suspend = (userId: string) => everything.decisions.suspend_application?.decide(userId, world, {});
  const [first = '', ...others] = crewUserIds;
  suspend(first);
  everything.goOn(world);
  expect(transportMissions.get(id)?.status).toBe('ASSIGNED');

  others.forEach(suspend);
  transportMissions.update(id, { status: 'IN_TRANSPORT' });
  everything.goOn(world);
  expect(transportMissions.get(id)?.status).toBe('IN_TRANSPORT');

  transportMissions.update(id, { status: 'EN_ROUTE' });
  everything.goOn(world);
  expect(transportMissions.get(id)).toMatchObject({ status: 'REQUESTED', crewUserIds: [] });
  expect(vehicles.get(vehicleId)?.status).toBe('AVAILABLE');
});
