import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../../account/seeds';
import { type Sandbox, startSandbox } from '../../server';
import { newDevice } from '../../test_client';
import { seedId } from '../seed_id';

let sandbox: Sandbox;
let later = 0;
let mother: ReturnType<typeof newDevice>;
let stranger: ReturnType<typeof newDevice>;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + later });
  mother = newDevice(sandbox);
  stranger = newDevice(sandbox);
  await mother.signIn('patient@tuvela.test');
  await stranger.signIn('nurse@tuvela.test');
});
afterAll(() => sandbox.close());

const picture = (text: string, type = 'image/jpeg') => new Blob([text], { type });

test('a file is stored once and never overwritten', async () => {
  const bucket = mother.storage.from('identity-documents');
  const path = `${seedUserId('PATIENT')}/carte 1.jpg`;
  expect((await bucket.upload(path, picture('first'))).data?.path).toBe(path);
  expect((await bucket.upload(path, picture('second'))).error).toMatchObject({ statusCode: '409' });
  expect((await bucket.upload(path, picture('third'), { upsert: true })).error).toMatchObject({
    statusCode: '403',
  });
  expect(await (await bucket.download(path)).data?.text()).toBe('first');
});

test('a link opens a private file for anybody, until it expires', async () => {
  const bucket = mother.storage.from('identity-documents');
  const path = `${seedUserId('PATIENT')}/linked.jpg`;
  await bucket.upload(path, new TextEncoder().encode('bytes'), { contentType: 'image/jpeg' });
  const { data } = await bucket.createSignedUrl(path, 300);
  const link = data?.signedUrl ?? '';
  const opened = await fetch(link);
  expect([opened.headers.get('content-type'), await opened.text()]).toEqual(['image/jpeg', 'bytes']);
  const part = await fetch(link, { headers: { range: 'bytes=1-2' } });
  expect([part.status, part.headers.get('content-range'), await part.text()]).toEqual([
    206,
    'bytes 1-2/5',
    'yt',
  ]);
  const whyNot = async (address: string) => (await (await fetch(address)).json()).message;
  expect(await whyNot(link.replace('linked', 'other'))).toBe('Invalid signature');
  expect(await whyNot(link.replace('token=', 'token=x'))).toBe('Invalid Compact JWS');
  later += 301_000;
  expect(await whyNot(link)).toBe('"exp" claim timestamp check failed');
});

test.each([
  ['a name with an accent', `${seedUserId('PATIENT')}/é.jpg`, picture(''), '400'],
  ['a folder of somebody else', `${seedUserId('DOCTOR')}/a.jpg`, picture(''), '403'],
  ['another type', `${seedUserId('PATIENT')}/a.pdf`, picture('', 'application/pdf'), '415'],
  ['too large a file', `${seedUserId('PATIENT')}/a.jpg`, picture('a'.repeat(11_000_000)), '413'],
])('%s is refused', async (_name, path, file, statusCode) => {
  const { error } = await mother.storage.from('identity-documents').upload(path, file);
  expect(error).toMatchObject({ statusCode });
});

test('a parent and the doctor read a child’s documents, others do not find them', async () => {
  const path = `${seedId('patient Nathan')}/scan.pdf`;
  await mother.storage.from('medical-documents').upload(path, picture('scan', 'application/pdf'));
  const doctor = newDevice(sandbox);
  await doctor.signIn('doctor@tuvela.test');
  const link = (device: typeof doctor) => device.storage.from('medical-documents').createSignedUrl(path, 60);
  expect((await link(doctor)).error).toBeNull();
  expect((await link(stranger)).error).toMatchObject({ statusCode: '404' });
  const { data } = await stranger.storage.from('medical-documents').createSignedUrls([path], 60);
  expect(data).toMatchObject([{ signedUrl: null }]);
});
