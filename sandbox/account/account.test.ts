import { afterAll, beforeAll, expect, test } from 'vitest';
import { views } from '../everything';
import { type Sandbox, startSandbox } from '../server';
import { confirmAddress, decide, newDevice, newestMessage } from '../test_client';

let sandbox: Sandbox;
let later = 0;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + later });
});
afterAll(() => sandbox.close());

async function signedIn(email: string) {
  const device = newDevice(sandbox);
  await device.signIn(email);
  return device;
}

test('an account is in use on one device, until another one takes it over', async () => {
  const email = 'patient@tuvela.test';
  const first = await signedIn(email);
  expect((await first.register('first-device')).data).toMatchObject({ status: 'ACTIVE' });

  const second = await signedIn(email);
  expect((await second.register('second-device')).data).toMatchObject({
    status: 'CONFIRMATION_REQUIRED',
    existing: { platform: 'android' },
  });
  expect(await first.call('current_user_id')).not.toBeNull();

  expect((await second.register('second-device', true)).data).toMatchObject({ status: 'ACTIVE' });
  expect(await first.call('current_user_id')).toBeNull();
  await expect(first.call('my_home_summary')).rejects.toThrow('AUTH_REQUIRED');
  // The tables refuse nothing: they show no more than to any visitor.
  const visitor = newDevice(sandbox);
  for (const [schema, tables] of Object.entries(views)) {
    for (const table of Object.keys(tables)) {
      const [ended, public_] = await Promise.all(
        [first, visitor].map((device) => device.anyRest.schema(schema).from(table).select().limit(5)),
      );
      expect(ended, table).toMatchObject({ status: 200, data: public_?.data });
    }
  }

  await second.call('logout_session');
  const third = await signedIn(email);
  expect((await third.register('third-device')).data).toMatchObject({ status: 'ACTIVE' });
});

test('a revoked device and a suspended account learn why they are signed out', async () => {
  const email = 'nurse@tuvela.test';
  const lost = await signedIn(email);
  await lost.register('lost-device');
  await decide(sandbox, 'revoke_device', 'Ngalula');
  expect(await lost.call('current_user_id')).toBeNull();
  expect((await lost.register('lost-device')).data).toEqual({ status: 'DEVICE_REVOKED' });
  expect((await (await signedIn(email)).register('lost-device')).data).toEqual({ status: 'DEVICE_REVOKED' });

  const replacement = await signedIn(email);
  expect((await replacement.register('new-device', true)).data).toMatchObject({ status: 'ACTIVE' });
  await decide(sandbox, 'suspend_account', email);
  await expect(replacement.call('touch_session')).rejects.toThrow('AUTH_REQUIRED');
  expect((await replacement.register('new-device')).data).toEqual({ status: 'ACCOUNT_NOT_ACTIVE' });
});

test('a telephone number is proved by the code sent to it', async () => {
  const phone = await signedIn('midwife@tuvela.test');
  const ask = async (number: string) => {
    const reply = await phone.request('/identity/phone/otp', { phone: number, locale: 'fr' });
    return { status: reply.status, ...(await reply.json()) };
  };
  expect(await ask('0810000099')).toEqual({ status: 400, error: 'PHONE_INVALID' });
  expect(await ask('+243810000001')).toEqual({ status: 409, error: 'PHONE_ALREADY_IN_USE' });
  const { challenge_id: p_challenge, phone_suffix } = await ask('+243810000099');
  expect(phone_suffix).toBe('099');
  expect(await ask('+243810000099')).toEqual({ status: 429, error: 'RETRY_LATER' });

  const { to, code: p_code } = await newestMessage(sandbox);
  expect(to).toBe('+243810000099');
  const wrong = await phone.call('verify_phone_otp', { p_challenge, p_code: 'wrong' });
  expect(wrong).toEqual({ verified: false, attempts_left: 4 });
  const stranger = await signedIn('paramedic@tuvela.test');
  const theft = stranger.call('verify_phone_otp', { p_challenge, p_code });
  await expect(theft).rejects.toThrow('CODE_INVALID_OR_EXPIRED');
  expect(await phone.call('verify_phone_otp', { p_challenge, p_code })).toEqual({ verified: true });
  expect(await phone.call('my_home_summary')).toMatchObject({ phone: '+243810000099' });
  await expect(phone.call('verify_phone_otp', { p_challenge, p_code })).rejects.toThrow(
    'CODE_INVALID_OR_EXPIRED',
  );
});

test('wrong codes run out, and codes age', async () => {
  const phone = await signedIn('doctor@tuvela.test');
  const body = { phone: '+243810000098', locale: 'fr' };
  const first = await (await phone.request('/identity/phone/otp', body)).json();
  const guess = () => phone.call('verify_phone_otp', { p_challenge: first.challenge_id, p_code: 'wrong' });
  for (const attempts_left of [4, 3, 2, 1, 0])
    expect(await guess()).toEqual({ verified: false, attempts_left });
  await expect(guess()).rejects.toThrow('TOO_MANY_ATTEMPTS');
  later += 11 * 60_000;
  await expect(guess()).rejects.toThrow('CODE_INVALID_OR_EXPIRED');
});

test('an identity document is recorded with its photo, and decided by the operator', async () => {
  const phone = newDevice(sandbox);
  const [email, password] = ['identity@example.test', 'longenough1'];
  await phone.auth.signUp({ email, password });
  await confirmAddress(sandbox);
  const userId = (await phone.signIn(email, password)).data.user?.id ?? '';
  const path = `${userId}/passport-1-recto.jpg`;
  const document = {
    p_type: 'PASSPORT',
    p_number: 'OP0123456',
    p_front_path: path,
    p_back_path: null,
    p_issued_on: null,
    p_expires_on: null,
    p_issuing_authority: null,
    p_other_label: null,
  };
  const submit = (changes: Partial<typeof document> = {}) =>
    phone.call('submit_identity_document', { ...document, ...changes });

  await expect(submit()).rejects.toThrow('DOCUMENT_FILE_NOT_FOUND');
  await phone.storage.from('identity-documents').upload(path, new Blob(['photo'], { type: 'image/jpeg' }));
  await expect(submit({ p_expires_on: '2020-01-01' as never })).rejects.toThrow('DOCUMENT_EXPIRED');
  await expect(submit({ p_type: 'RDC_PASS' })).rejects.toThrow('DOCUMENT_TYPE_NOT_ACCEPTED');
  await submit();

  const status = async () => {
    const { data } = await phone.rest.schema('identity').from('account_identity').select('status').single();
    return data?.status;
  };
  expect(await status()).toBe('SUBMITTED');
  await decide(sandbox, 'verify_identity', email);
  expect(await status()).toBe('VERIFIED');
  await submit();
  expect(await status()).toBe('VERIFIED');
});
