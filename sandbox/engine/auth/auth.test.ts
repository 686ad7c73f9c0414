import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../../server';
import { decide, newDevice, newestMessage } from '../../test_client';

let sandbox: Sandbox;
let later = 0;

beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + later });
});
afterAll(() => sandbox.close());

const password = 'longenough1';

test('a password opens a session that can be renewed and ended', async () => {
  const phone = newDevice(sandbox);
  expect((await phone.signIn('patient@tuvela.test', 'wrong')).error?.code).toBe('invalid_credentials');

  const { data } = await phone.signIn(' Patient@Tuvela.test ');
  expect(data.user?.user_metadata.account_kind).toBe('PATIENT');

  const renewed = await phone.auth.refreshSession();
  expect(renewed.data.session?.refresh_token).not.toBe(data.session?.refresh_token);

  const { access_token = '', refresh_token = '' } = renewed.data.session ?? {};
  await phone.auth.signOut({ scope: 'local' });
  const copy = newDevice(sandbox);
  expect((await copy.auth.getUser(access_token)).error?.name).toBe('AuthSessionMissingError');
  expect((await copy.auth.refreshSession({ refresh_token })).error?.code).toBe('refresh_token_not_found');
  const damaged = { refresh_token: `x${refresh_token}` };
  expect((await copy.auth.refreshSession(damaged)).error?.code).toBe('validation_failed');
});

test('an answer lost on the way costs nobody the session, and an old token opens nothing', async () => {
  const phone = newDevice(sandbox);
  const first = (await phone.signIn('nurse@tuvela.test')).data.session?.refresh_token ?? '';
  const second =
    (await phone.auth.refreshSession({ refresh_token: first })).data.session?.refresh_token ?? '';
  later += 60_000;
  const again = await phone.auth.refreshSession({ refresh_token: first });
  expect(again.data.session?.refresh_token).toBe(second);

  const third =
    (await phone.auth.refreshSession({ refresh_token: second })).data.session?.refresh_token ?? '';
  later += 60_000;
  const stolen = await newDevice(sandbox).auth.refreshSession({ refresh_token: first });
  expect(stolen.error?.code).toBe('refresh_token_already_used');
  expect((await phone.auth.refreshSession({ refresh_token: third })).error).toBeNull();
});

test('a new account is confirmed by the mailed link, on whatever device it is opened', async () => {
  const phone = newDevice(sandbox);
  const email = 'new@example.test';
  const options = { data: { full_name: 'Mukendi Jean', account_kind: 'NURSE', locale: 'en' } };
  expect((await phone.auth.signUp({ email, password: 'short1' })).error?.code).toBe('weak_password');
  expect((await phone.auth.signUp({ email: 'nobody', password })).error?.code).toBe('validation_failed');

  const { data } = await phone.auth.signUp({ email, password, options });
  expect(data).toMatchObject({ session: null, user: { identities: [{ provider: 'email' }] } });
  expect((await phone.signIn(email, password)).error?.code).toBe('email_not_confirmed');
  expect((await phone.auth.resend({ type: 'signup', email })).error?.code).toBe('over_email_send_rate_limit');
  later += 61_000;
  expect((await phone.auth.resend({ type: 'signup', email })).error).toBeNull();

  const { to, link } = await newestMessage(sandbox);
  expect(to).toBe(email);
  const other = newDevice(sandbox);
  expect((await other.openLink(link.replace('signup', 'recovery'))).error?.code).toBe('otp_expired');
  expect((await other.openLink(link)).data.user?.email).toBe(email);
  expect(await other.call('my_onboarding_state')).toMatchObject({ account_kind: 'NURSE', approved: false });
  expect((await other.openLink(link)).error?.code).toBe('otp_expired');
});

test('a link to the service itself leads back with a code for the device that asked, and works once', async () => {
  const phone = newDevice(sandbox);
  await phone.auth.signUp({ email: 'newer@example.test', password });
  const token = new URL((await newestMessage(sandbox)).link).searchParams.get('token_hash');
  const open = async () => {
    const address = `${sandbox.url}/backend/auth/v1/verify?token=${token}&type=signup`;
    const reply = await fetch(address, { redirect: 'manual' });
    return new URL(reply.headers.get('location') ?? '').searchParams;
  };
  const code = (await open()).get('code') ?? '';
  expect((await newDevice(sandbox).auth.exchangeCodeForSession(code)).error).not.toBeNull();
  expect((await phone.auth.exchangeCodeForSession(code)).data.user?.email).toBe('newer@example.test');
  expect((await open()).get('error_code')).toBe('otp_expired');
});

test('signing up with a known address sends nothing and says so by an empty list', async () => {
  const before = await newestMessage(sandbox);
  const { data, error } = await newDevice(sandbox).auth.signUp({ email: 'doctor@tuvela.test', password });
  expect(error).toBeNull();
  expect(data.user?.identities).toEqual([]);
  expect(await newestMessage(sandbox)).toEqual(before);
});

test('a forgotten password is replaced through the mailbox, and other devices are signed out', async () => {
  const [lost, phone] = [newDevice(sandbox), newDevice(sandbox)];
  await lost.signIn('midwife@tuvela.test');
  await phone.auth.resetPasswordForEmail('midwife@tuvela.test');
  const { code } = await newestMessage(sandbox);
  await phone.auth.verifyOtp({ type: 'recovery', email: 'midwife@tuvela.test', token: code });
  expect((await phone.auth.updateUser({ password })).error).toBeNull();
  expect((await lost.auth.getUser()).data.user).toBeNull();
  expect((await newDevice(sandbox).signIn('midwife@tuvela.test', password)).error).toBeNull();
});

test('a new address counts once both mailboxes have been proved', async () => {
  const phone = newDevice(sandbox);
  await phone.signIn('laboratory@tuvela.test');
  await phone.auth.updateUser({ email: 'lab@example.test' });
  const mails: { to: string; link: string }[] = await (await fetch(`${sandbox.url}/operator/outbox`)).json();
  const [there, here] = mails;
  expect([there?.to, here?.to]).toEqual(['lab@example.test', 'laboratory@tuvela.test']);
  const linkOf = (mail = { link: '' }) => new URL(mail.link, sandbox.url).href;
  expect((await newDevice(sandbox).openLink(linkOf(there))).data.session).toBeNull();
  expect((await newDevice(sandbox).signIn('lab@example.test')).error?.code).toBe('invalid_credentials');
  expect((await newDevice(sandbox).openLink(linkOf(here))).data.user?.email).toBe('lab@example.test');
  expect((await newDevice(sandbox).signIn('lab@example.test')).error).toBeNull();
});

test('somebody who was banned can neither sign in nor go on, and no account remains without its mail', async () => {
  const phone = newDevice(sandbox);
  await phone.signIn('hospital@tuvela.test');
  await decide(sandbox, 'ban_person', 'hospital@tuvela.test');
  expect((await phone.auth.refreshSession()).error?.code).toBe('user_banned');
  expect((await newDevice(sandbox).signIn('hospital@tuvela.test')).error?.code).toBe('user_banned');

  const nurse = newDevice(sandbox);
  await nurse.signIn('nurse@tuvela.test');
  await decide(sandbox, 'make_ill', 'ended_sessions');
  expect((await nurse.auth.refreshSession()).error?.code).toBe('session_expired');

  const email = 'unheard@example.test';
  for (const [illness, code] of [
    ['no_mails', 'over_email_send_rate_limit'],
    ['no_mail_server', 'unexpected_failure'],
  ] as const) {
    await decide(sandbox, 'make_ill', illness);
    expect((await phone.auth.signUp({ email, password })).error?.code).toBe(code);
  }
  await decide(sandbox, 'make_ill', 'well');
  expect((await phone.signIn(email, password)).error?.code).toBe('invalid_credentials');
});

test('many sign-ins use up what all phones behind one address share, until some time has passed', async () => {
  const ask = async (address: string, path = 'token?grant_type=password', proof: object = { password }) => {
    const reply = await fetch(`${sandbox.url}/backend/auth/v1/${path}`, {
      method: 'POST',
      headers: { apikey: 'key', 'x-forwarded-for': address },
      body: JSON.stringify({ email: 'stranger@example.test', ...proof }),
    });
    return reply.status;
  };
  const tries = await Promise.all(Array.from({ length: 40 }, () => ask('carrier')));
  expect(tries.filter((status) => status === 400)).toHaveLength(30);
  // Six digits are guessed no faster than a password.
  expect(await ask('carrier', 'verify', { type: 'email', token: '123456' })).toBe(429);
  expect(await ask('another carrier')).toBe(400);
  later += 60_000;
  expect(await ask('carrier')).toBe(400);
});

test('an access token ends after an hour', async () => {
  const phone = newDevice(sandbox);
  const { data } = await phone.signIn('pharmacy@tuvela.test');
  later += 3_601_000;
  const headers = {
    apikey: 'key',
    authorization: `Bearer ${data.session?.access_token}`,
    'content-profile': 'app',
  };
  const reply = await fetch(`${sandbox.url}/backend/rest/v1/rpc/my_workspace`, { method: 'POST', headers });
  expect(reply.status).toBe(401);
  expect(await reply.json()).toMatchObject({ message: 'JWT expired' });
});

test('nobody guesses the six digits of a mail, from however many phones', async () => {
  const guess = async () => {
    const digits = { email: 'midwife@tuvela.test', token: '000000', type: 'recovery' } as const;
    return (await newDevice(sandbox).auth.verifyOtp(digits)).error?.code;
  };
  expect(await guess()).toBe('otp_expired');
  const answers = new Set<string | undefined>();
  for (let tries = 0; tries < 60; tries += 1) answers.add(await guess());
  expect(answers).toContain('over_request_rate_limit');
});
