import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { startSession } from '../engine/auth/sessions';
import { Caller } from '../engine/caller';
import { Clock } from '../engine/clock';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { type Sandbox, startSandbox } from '../server';
import { createTables } from '../tables';
import { type newDevice, signedInDevice } from '../test_client';
import { mayReadCase } from './photo_access';
import { seedPhotoCaseId } from './seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

type Device = ReturnType<typeof newDevice>;
const signIn = (account: string) => signedInDevice(sandbox, account);

const bucket = 'dermatology-images';
const newCase = { p_area: 'SKIN', p_body_site: null, p_description: null };
const quality = { checklist_confirmed: true, source: 'CAMERA' } as const;

const readCase = (device: Device, id: string) =>
  device.rest
    .from('clinical_photo_cases')
    .select('*, clinical_photos(id, storage_path, taken_at)')
    .eq('id', id)
    .maybeSingle();

async function addPhoto(patient: Device, caseId: string, name: string): Promise<string> {
  const { patient_id } = await patient.call('record_overview');
  const path = `${patient_id}/${caseId}/${name}.jpg`;
  await patient.storage.from(bucket).upload(path, new Blob(['photo'], { type: 'image/jpeg' }));
  const photo = { p_case: caseId, p_path: path, p_quality: quality };
  // Its answer may be lost, and it is sent again.
  await patient.call('add_case_photo', photo);
  await patient.call('add_case_photo', photo);
  return path;
}

test('a case goes to one doctor, comes back with an opinion, and goes out again', async () => {
  const [patient, doctor] = [await signIn('patient'), await signIn('doctor')];
  const p_case = await patient.call('create_photo_case', newCase);
  const send = (p_reviewer: string) => patient.call('send_photo_case', { p_case, p_reviewer });
  expect(await send(seedUserId('DOCTOR'))).toEqual({ ok: false, reason: 'PHOTO_REQUIRED' });
  await addPhoto(patient, p_case, 'first');
  for (const outsider of [seedUserId('NURSE'), seedDoctorId('Annie')]) {
    expect(await send(outsider)).toEqual({ ok: false, reason: 'REVIEWER_NOT_IN_CARE_TEAM' });
  }
  expect(await send(seedUserId('DOCTOR'))).toEqual({ ok: true });
  await expect(patient.call('close_photo_case', { p_case })).rejects.toThrow('FORBIDDEN');

  const [row] = ((await doctor.call('photo_cases_to_review')) ?? []).filter(
    (each) => each.case_id === p_case,
  );
  expect(row).toMatchObject({ status: 'AWAITING_REVIEW', photos: 1 });
  await expect(doctor.call('review_photo_case', { p_case, p_note: '  \n' })).rejects.toThrow();
  await doctor.call('review_photo_case', { p_case, p_note: 'Rien de grave.' });
  expect((await readCase(patient, p_case)).data).toMatchObject({
    status: 'REVIEWED',
    review_note: 'Rien de grave.',
  });

  await addPhoto(patient, p_case, 'second');
  await send(seedUserId('DOCTOR'));
  // Its answer may be lost, and it is sent again.
  for (const p_note of ['Guéri.', 'Guéri.']) await doctor.call('review_photo_case', { p_case, p_note });
  expect((await readCase(patient, p_case)).data?.review_note).toMatch(
    /^Guéri\.\n\n\d\d\/\d\d\/\d{4}\nRien de grave\.$/,
  );

  await addPhoto(patient, p_case, 'third');
  expect(await send(seedDoctorId('Sarah'))).toEqual({ ok: true });
  expect((await readCase(doctor, p_case)).data).toBeNull();
  await expect(doctor.call('review_photo_case', { p_case, p_note: 'Encore' })).rejects.toThrow('FORBIDDEN');
  const news = await doctor.rest
    .from('notifications')
    .select('title_key, payload')
    .eq('category', 'PHOTO_CASE');
  const told = { title_key: 'notifPhotoCaseToReview', payload: { case_id: p_case } };
  expect(news.data).toEqual([told, told]);
});

test('only the chosen doctor finds a case and its photos', async () => {
  const [patient, doctor, colleague] = [
    await signIn('patient'),
    await signIn('doctor'),
    await signIn('sarah'),
  ];
  const p_case = await patient.call('create_photo_case', newCase);
  const path = await addPhoto(patient, p_case, 'only');
  await patient.call('send_photo_case', { p_case, p_reviewer: seedUserId('DOCTOR') });
  const sign = (device: Device) => device.storage.from(bucket).createSignedUrl(path, 900);
  expect((await readCase(doctor, p_case)).data?.clinical_photos).toHaveLength(1);
  expect((await sign(doctor)).error).toBeNull();
  expect((await readCase(colleague, p_case)).data).toBeNull();
  expect((await sign(colleague)).error).toMatchObject({ statusCode: '404' });
  expect((await doctor.rest.from('clinical_photo_cases').select('id')).data).toEqual([]);
});

test('each look leaves one line, however many photos it shows, and a refused one too', () => {
  let later = 0;
  const tables = createTables();
  const world = new World(everything, tables, new Clock(() => Date.now() + later), new FileStore(tables));
  everything.sowSeeds(world);
  const wound = seedPhotoCaseId('wound');
  const look = (userId: string) => {
    startSession(world, tables.users.mustGet(userId), 'password');
    return mayReadCase(world, new Caller(tables, world.clock, tables.sessions.all().at(-1)?.id), wound);
  };
  const [patient, doctor, colleague] = [seedUserId('PATIENT'), seedUserId('DOCTOR'), seedDoctorId('Sarah')];
  expect([patient, doctor, colleague, doctor, colleague].map(look)).toEqual([true, true, false, true, false]);
  later = 16 * 60_000;
  look(doctor);
  expect(
    tables.recordAccesses
      .where(({ itemId }) => itemId === wound)
      .map(({ action, userId, refused }) => [action, userId, refused]),
  ).toEqual([
    ['PHOTO_READ', doctor, false],
    ['PHOTO_READ', colleague, true],
    ['PHOTO_READ', doctor, false],
  ]);
});
