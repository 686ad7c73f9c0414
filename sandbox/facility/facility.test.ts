import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, type newDevice, signedInDevice } from '../test_client';
import { seedHospitalId, seedWardId, wardPatientId } from '../workspace/ward_seeds';
import { secondHospitalId, seedBedId } from './seeds';

type Device = ReturnType<typeof newDevice>;

let sandbox: Sandbox;
let manager: Device;
let doctor: Device;

const p_org = seedHospitalId;
const emergencyId = seedId(`department ${seedHospitalId} EMERGENCY`);

beforeAll(async () => {
  sandbox = await startSandbox();
  manager = await signedInDevice(sandbox, 'pascaline');
  doctor = await signedInDevice(sandbox, 'florence');
});
afterAll(() => sandbox.close());

const stayOf = async (name: string, p_scope: 'CURRENT' | 'TO_CLOSE' | 'PERIOD' = 'CURRENT') =>
  ((await manager.call('facility_stays', { p_org, p_scope })) ?? []).find(({ patient }) =>
    patient.includes(name),
  );
const bed = async (id: string) =>
  ((await manager.call('bed_board', { p_org })) ?? [])
    .flatMap(({ rooms }) => rooms ?? [])
    .flatMap(({ beds }) => beds ?? [])
    .find((each) => each.id === id);
const figures = async () => {
  const { stays, beds } = await manager.call('facility_dashboard', { p_org });
  return { ...stays, ...beds };
};
const freeBedsIn = async (department: string) =>
  ((await doctor.call('facility_capacity')) ?? []).find((row) => row.department === department)
    ?.beds_available;

test('only its managers see a facility, each her own', async () => {
  const managed = async (account: string) =>
    ((await (await signedInDevice(sandbox, account)).call('my_managed_facilities')) ?? []).length;
  expect(await Promise.all(['midwife', 'hospital', 'doctor', 'insurance'].map(managed))).toEqual([
    1, 1, 0, 0,
  ]);
  expect(await manager.call('my_managed_facilities')).toHaveLength(2);
  for (const name of ['facility_dashboard', 'facility_services', 'bed_board'] as const) {
    await expect(doctor.call(name, { p_org })).rejects.toThrow('FORBIDDEN');
  }
  const p_admission = seedId('admission Roger');
  await expect(doctor.call('release_bed', { p_admission, p_reason: 'RELEASED' })).rejects.toThrow(
    'FORBIDDEN',
  );
});

test('a bed has one patient, and a move, a discharge and a transfer free it in every figure', async () => {
  const free = seedBedId('Salle des femmes', 'G');
  const taken = seedBedId('Salle des femmes', 'A');
  const p_admission = seedId('admission Léontine');
  const left = seedBedId('Salle des femmes', 'D');
  await doctor.call('report_department_capacity', { p_department: seedWardId, p_total: 20, p_available: 7 });
  const before = await figures();
  const emergencyBeds = Number(await freeBedsIn('Urgences'));

  await expect(manager.call('assign_bed', { p_bed: taken, p_admission })).rejects.toThrow('ALREADY_DECIDED');
  await expect(
    manager.call('set_bed_status', { p_bed: taken, p_status: 'CLEANING', p_note: null }),
  ).rejects.toThrow('ALREADY_DECIDED');
  await manager.call('assign_bed', { p_bed: free, p_admission });
  expect(await bed(free)).toMatchObject({ state: 'OCCUPIED', admission_id: p_admission });
  expect(await bed(left)).toMatchObject({ state: 'AVAILABLE', admission_id: null });
  expect(await figures()).toMatchObject({ available: before.available, occupied: before.occupied });

  await manager.call('move_admission', { p_admission, p_to_department: emergencyId, p_note: null });
  expect(await stayOf('Léontine')).toMatchObject({ department: 'Urgences', bed: null, status: 'ADMITTED' });
  expect(await bed(free)).toMatchObject({ state: 'AVAILABLE' });
  expect(await freeBedsIn('Médecine interne')).toBe(8);
  expect(await freeBedsIn('Urgences')).toBe(emergencyBeds - 1);

  const discharged = seedId('admission Albertine');
  const close = { p_admission: discharged, p_destination: 'HOME', p_reason: null } as const;
  await expect(manager.call('close_admission_admin', close)).rejects.toThrow('NOT_ALLOWED');
  await doctor.call('discharge_patient', {
    p_admission: discharged,
    p_status: 'DISCHARGED',
    p_note: 'Retour à domicile',
  });
  expect(await bed(taken)).toMatchObject({ state: 'AVAILABLE', admission_id: null });
  expect(await stayOf('Albertine', 'TO_CLOSE')).toMatchObject({ status: 'DISCHARGED', length_days: 3 });
  expect(await figures()).toMatchObject({
    current: Number(before.current) - 1,
    discharged_today: 1,
    to_close: Number(before.to_close) + 1,
  });
  await manager.call('close_admission_admin', close);
  await manager.call('close_admission_admin', close);
  expect(await stayOf('Albertine', 'TO_CLOSE')).toBeUndefined();
  await expect(manager.call('close_admission_admin', { ...close, p_destination: 'OTHER' })).rejects.toThrow(
    'ALREADY_DECIDED',
  );
});

test('what is planned for a patient goes with her into another service, whose staff hear of it', async () => {
  const consulting = await signedInDevice(sandbox, 'doctor');
  const tasks = async (device: Device) =>
    ((await device.call('my_task_board', { p_scope: 'MINE' })) ?? []).map(({ title }) => title);
  const planned = 'Contrôler la glycémie avant le repas';
  const nurse = await signedInDevice(sandbox, 'nurse');
  expect(await tasks(nurse)).toContain(planned);
  await manager.call('move_admission', {
    p_admission: seedId('admission Godelieve'),
    p_to_department: seedId(`department ${seedHospitalId} OUTPATIENT`),
    p_note: null,
  });
  expect(await tasks(nurse)).not.toContain(planned);
  expect(await tasks(consulting)).toContain(planned);
  const { data: news } = await consulting.rest.from('notifications').select('title_key').throwOnError();
  expect(news).toContainEqual({ title_key: 'notifTaskAssigned' });
});

test('nobody is offered a bed in a service that is closed', async () => {
  const services = (await manager.call('facility_services', { p_org })) ?? [];
  const emergency = services.find(({ id }) => id === emergencyId);
  const set = (service_status: string) =>
    manager.call('save_facility_service', {
      p_org,
      p_id: emergencyId,
      p: {
        kind: 'EMERGENCY',
        name: emergency?.name ?? '',
        service_status,
        status_note: 'Travaux',
        head_user_id: '',
        opening_hours: '',
        internal_contact: '',
        declared_beds: '12',
        declared_rooms: '',
      },
    });
  const before = await figures();
  const p_bed = seedBedId('Observation', 'A');
  await set('TEMPORARILY_CLOSED');
  expect(await bed(p_bed)).toMatchObject({ state: 'UNAVAILABLE' });
  expect(await figures()).toMatchObject({ available: Number(before.available) - 4 });
  expect(await freeBedsIn('Urgences')).toBeUndefined();
  const opened = manager.call('set_bed_status', { p_bed, p_status: 'AVAILABLE', p_note: null });
  await expect(opened).rejects.toThrow('NOT_ALLOWED');
  await set('ACTIVE');
  expect(await bed(p_bed)).toMatchObject({ state: 'AVAILABLE' });
});

test('whoever is taken over elsewhere has left the hospital', async () => {
  await decide(sandbox, 'refer_inpatient', 'Noëlla');
  const midwife = await signedInDevice(sandbox, 'midwife');
  const [transfer] = (await midwife.call('professional_worklist')).filter(
    ({ kind }) => kind === 'TRANSFER_REQUEST',
  );
  const centre = seedId('organisation Centre de santé de Tshikula');
  await midwife.call('decide_transfer', {
    p_transfer: transfer?.item_id ?? '',
    p_accept: true,
    p_department: seedId(`department ${centre} MATERNITY`),
    p_note: null,
  });
  expect(await stayOf('Noëlla')).toBeUndefined();
  expect(await stayOf('Noëlla', 'TO_CLOSE')).toMatchObject({ status: 'TRANSFERRED', bed: null });
  expect(await figures()).toMatchObject({ transferred_today: 1 });
  const board = await doctor.call('department_board', { p_department: seedWardId });
  expect(board.some(({ patient_id }) => patient_id === wardPatientId('Noëlla'))).toBe(false);
});

test('a service needs a name, a reason when it is closed, and a head who works there', async () => {
  const service = {
    kind: 'ICU',
    name: 'Réanimation',
    service_status: 'ACTIVE',
    status_note: '',
    head_user_id: '',
    opening_hours: '',
    internal_contact: '',
    declared_beds: '6',
    declared_rooms: '',
  };
  const save = (changes: Partial<typeof service>, p_id: string | null = null) =>
    manager.call('save_facility_service', { p_org, p_id, p: { ...service, ...changes } });
  await expect(save({ name: ' ' })).rejects.toThrow('INVALID_NAME');
  await expect(save({ service_status: 'UNAVAILABLE' })).rejects.toThrow('REASON_REQUIRED');
  await expect(save({ declared_beds: '-1' })).rejects.toThrow('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  await expect(save({ head_user_id: seedId('user MIDWIFE') })).rejects.toThrow('FORBIDDEN');
  await expect(save({}, seedId('department of nobody'))).rejects.toThrow('FORBIDDEN');
  await save({});
  const services = (await manager.call('facility_services', { p_org })) ?? [];
  const added = services.find(({ name }) => name === 'Réanimation');
  expect(added).toMatchObject({ declared_beds: 6, declared_rooms: null, beds_registered: 0, head: null });

  const room = { p_department: added?.id ?? '', p_building: '', p_name: '1', p_beds: [' A', '', 'B '] };
  await manager.call('save_facility_room', room);
  // Sent again it adds nothing, and a new label comes into the same room.
  await manager.call('save_facility_room', room);
  await manager.call('save_facility_room', { ...room, p_beds: ['b', 'C'] });
  const twice = { ...room, p_beds: ['D', 'D'] };
  await expect(manager.call('save_facility_room', twice)).rejects.toThrow('ALREADY_EXISTS');
  const board = (await manager.call('bed_board', { p_org })) ?? [];
  const rooms = board.find(({ department_id }) => department_id === added?.id)?.rooms ?? [];
  expect(rooms.map(({ beds }) => beds?.map(({ label }) => label))).toEqual([['A', 'B', 'C']]);
});

test('a refused renewal leaves a hospital approved while the earlier paper holds', async () => {
  const states = async (org: string) =>
    ((await manager.call('facility_documents_board', { p_org: org })) ?? []).map(({ state }) => state);
  expect((await states(p_org)).concat(await states(secondHospitalId)).sort()).toEqual([
    'ACCEPTED',
    'CORRECTIONS_REQUIRED',
    'EXPIRED',
    'MISSING',
    'REJECTED',
    'SUBMITTED',
    'TO_RENEW',
    'UNDER_REVIEW',
  ]);
  const owner = await signedInDevice(sandbox, 'hospital');
  const path = `${p_org}/renewed.jpg`;
  await owner.storage.from('compliance-documents').upload(path, new Blob(['p'], { type: 'image/jpeg' }));
  await owner.call('submit_facility_license', {
    p_org_id: p_org,
    p_requirement_code: 'CARE_FACILITY_OPERATING_AUTHORIZATION',
    p_document_path: path,
    p_number: null,
    p_expires_on: null,
  });
  await decide(sandbox, 'refuse_document', 'Elikya: CARE_FACILITY', { reason: 'Illisible' });
  expect(await states(p_org)).toContain('REJECTED');
  expect(await owner.call('my_onboarding_state')).toMatchObject({ org_status: 'VERIFIED', approved: true });
  const [application] = (await owner.call('my_organization_applications')) ?? [];
  expect(application?.documents?.at(-1)).toMatchObject({ status: 'REJECTED', reason: 'Illisible' });
});

test('what became of a planned admission is noted once, and whoever has come gets the bed that was kept', async () => {
  const planned = async (label: string) =>
    ((await manager.call('facility_planned_admissions', { p_org, p_from: '2020-01-01' })) ?? []).find(
      ({ patient_label }) => patient_label === label,
    );
  const before = await figures();
  const { id: p_id } = (await planned('Ilunga Kabwe Fidèle')) ?? { id: '' };
  const settle = (status: 'ADMITTED' | 'CANCELLED', status_reason: string | null) =>
    manager.call('save_planned_admission', { p_org, p_id, p: { status, status_reason } });
  await expect(settle('CANCELLED', null)).rejects.toThrow('REASON_REQUIRED');
  await settle('ADMITTED', null);
  await settle('ADMITTED', null);
  await expect(settle('CANCELLED', 'Reportée')).rejects.toThrow('ALREADY_DECIDED');
  expect(await figures()).toMatchObject({
    current: before.current,
    planned_today: Number(before.planned_today) - 1,
  });

  // Her bed is kept until a stay gets it.
  const kept = seedBedId('Salle des hommes', 'G');
  expect(await bed(kept)).toMatchObject({ state: 'RESERVED' });
  expect(await planned('Ilunga Kabwe Fidèle')).toMatchObject({ bed: 'Salle des hommes / G' });

  // Those of the department hear that somebody waits at the reception, and take him into it.
  const p_department = seedWardId;
  await doctor.call('decide_transfer', { p_transfer: p_id, p_accept: true, p_department, p_note: null });
  expect(await bed(kept)).toMatchObject({ state: 'OCCUPIED' });
  expect(await planned('Ilunga Kabwe Fidèle')).toMatchObject({ status: 'ADMITTED', bed: null });
  expect(await stayOf('Ilunga Kabwe Fidèle')).toMatchObject({ bed: 'Salle des hommes / G' });
});

test.each([
  ['is declined', { p_accept: false, p_department: null, p_note: 'Plus de place' }],
  ['is taken by another department', { p_accept: true, p_department: emergencyId, p_note: null }],
])('the bed that was kept for somebody who %s is free again', async (_what, decision) => {
  const house = await startSandbox();
  const [runs, works] = [await signedInDevice(house, 'pascaline'), await signedInDevice(house, 'florence')];
  const p_id = seedId('planned Ilunga Kabwe Fidèle');
  await runs.call('save_planned_admission', { p_org, p_id, p: { status: 'ADMITTED', status_reason: null } });
  await works.call('decide_transfer', { p_transfer: p_id, ...decision });
  const rooms = ((await runs.call('bed_board', { p_org })) ?? []).flatMap(({ rooms: all }) => all ?? []);
  const kept = rooms
    .flatMap(({ beds }) => beds ?? [])
    .find(({ id }) => id === seedBedId('Salle des hommes', 'G'));
  const { data: news } = await runs.rest.from('notifications').select('title_key, payload').throwOnError();
  await house.close();
  expect(kept).toMatchObject({ state: 'AVAILABLE' });
  // Who was declined still stands at the reception.
  const told = news.filter(({ title_key }) => title_key === 'notifTransferDecided');
  expect(told).toMatchObject(decision.p_accept ? [] : [{ payload: { org_id: p_org } }]);
});
