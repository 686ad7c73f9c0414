import { afterAll, beforeAll, expect, test } from 'vitest';
import type { TransportRequestParams, TransportStatus } from '../../contract/transport';
import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { type newDevice, signedInDevice } from '../test_client';

type Device = ReturnType<typeof newDevice>;

const ambulances = seedId('organisation AMBULANCE');
const request: TransportRequestParams = {
  service_org_id: ambulances,
  patient_id: seedId('patient PATIENT'),
  patient_info: '',
  pickup_address: 'Avenue Tombalbaye 4',
  destination_text: 'Hôpital Elikya',
  reason: 'Chute dans un escalier',
  priority: 'URGENT',
  priority_basis: '',
};

let sandbox: Sandbox;
let doctor: Device;
let paramedic: Device;
let dispatcher: Device;

const signedIn = (account: string) => signedInDevice(sandbox, account);

beforeAll(async () => {
  sandbox = await startSandbox();
  doctor = await signedIn('doctor');
  paramedic = await signedIn('paramedic');
  dispatcher = await signedIn('ambulance');
});
afterAll(() => sandbox.close());

const report = (device: Device, p_mission: string, p_status: TransportStatus, p_note: string | null = null) =>
  device.call('set_transport_status', { p_mission, p_status, p_note });

async function lastNews(device: Device): Promise<string | undefined> {
  const { data } = await device.rest
    .from('notifications')
    .select('title_key')
    .eq('category', 'TRANSPORT_MISSION')
    .order('created_at');
  return data?.at(-1)?.title_key;
}

test('a mission goes from the request to the hand-over, one step after the other', async () => {
  await doctor.call('request_transport', { p: request });
  expect(await lastNews(dispatcher)).toBe('notifTransportRequested');
  const [row] = (await doctor.call('my_transport_missions')) ?? [];
  expect(row).toMatchObject({ status: 'REQUESTED', destination: 'Hôpital Elikya', vehicle: null });
  const id = row?.id ?? '';

  const board = await dispatcher.call('transport_board', { p_org: ambulances });
  const vehicle = board?.vehicles?.find(({ status }) => status === 'AVAILABLE')?.id ?? '';
  const assigned = { p_mission: id, p_vehicle: vehicle, p_crew: [seedUserId('PARAMEDIC')], p_note: null };
  await expect(report(dispatcher, id, 'EN_ROUTE')).rejects.toThrow('NOT_ALLOWED');
  await expect(doctor.call('assign_transport', assigned)).rejects.toThrow('FORBIDDEN');
  await dispatcher.call('assign_transport', assigned);
  expect(await lastNews(paramedic)).toBe('notifTransportAssigned');

  await expect(report(doctor, id, 'EN_ROUTE')).rejects.toThrow('FORBIDDEN');
  await expect(report(paramedic, id, 'ON_SCENE')).rejects.toThrow('NOT_ALLOWED');
  for (const step of ['EN_ROUTE', 'ON_SCENE', 'PATIENT_ON_BOARD', 'IN_TRANSPORT'] as const) {
    await report(paramedic, id, step);
  }
  expect(await lastNews(doctor)).toBe('notifTransportStatus');
  await paramedic.call('add_prehospital_record', {
    p_mission: id,
    p_kind: 'VITALS',
    p_note: '',
    p_values: { spo2: 94 },
  });
  await report(paramedic, id, 'HANDED_OVER', 'Remise à la Dre Mukendi');
  expect(await lastNews(doctor)).toBe('notifTransportHandover');
  await report(paramedic, id, 'COMPLETED');

  expect(await doctor.call('transport_mission_detail', { p_mission: id })).toMatchObject({
    in_crew: false,
    handover_note: 'Remise à la Dre Mukendi',
    patient: { name: 'Nsimba Makiese Grâce', allergies: ['Pénicilline', 'Arachide'] },
    records: [{ kind: 'VITALS', by: 'Kambale Muhindo Josué', values: { spo2: 94 } }],
  });
  const after = await dispatcher.call('transport_board', { p_org: ambulances });
  expect(after?.vehicles?.find((each) => each.id === vehicle)?.status).toBe('AVAILABLE');
  await expect(report(paramedic, id, 'CANCELLED', 'Trop tard')).rejects.toThrow('NOT_ALLOWED');
});

test('who has nothing to do with a transport neither asks for one nor reads about it', async () => {
  const patient = await signedIn('patient');
  await expect(patient.call('request_transport', { p: request })).rejects.toThrow('FORBIDDEN');
  await expect(patient.call('transport_board', { p_org: ambulances })).rejects.toThrow('FORBIDDEN');
  const mission = { p_mission: seedId('transport to the hospital') };
  const midwife = await signedIn('midwife');
  await expect(midwife.call('transport_mission_detail', mission)).rejects.toThrow('FORBIDDEN');
  // The patient sees afterwards who has read about her, and each of them once.
  await paramedic.call('transport_mission_detail', mission);
  await paramedic.call('transport_mission_detail', mission);
  const asked = {
    p_patient: seedId('patient PATIENT'),
    p_task: 'PREHOSPITAL_HANDOVER',
    p_purpose: 'Transmission',
    p_user_input: mission.p_mission,
  } as const;
  expect(await paramedic.call('request_ai_assistance', asked)).toMatchObject({ status: 'PENDING' });
  await expect(midwife.call('request_ai_assistance', asked)).rejects.toThrow('FORBIDDEN');
  const looks = await patient.call('item_access_history', {
    p_patient: seedId('patient PATIENT'),
    p_limit: 50,
  });
  const read = looks?.filter(({ who, action }) => who === 'Kambale Muhindo Josué' && action === 'CARD_READ');
  expect(read).toHaveLength(1);
});
