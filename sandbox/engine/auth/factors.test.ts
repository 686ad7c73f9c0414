import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../../server';
import { newDevice } from '../../test_client';
import { totpCode } from './totp';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

test.each([
  [59, '287082'],
  [1111111109, '081804'],
  [20000000000, '353130'],
])('the published example for second %i gives %s', (seconds, code) => {
  expect(totpCode('GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ', seconds * 1000)).toBe(code);
});

test('a code from the authenticator raises the session, and protects the factor from then on', async () => {
  const phone = newDevice(sandbox);
  await phone.signIn('doctor@tuvela.test');
  const { mfa } = phone.auth;
  const { data: factor } = await mfa.enroll({ factorType: 'totp' });
  if (factor?.type !== 'totp') throw new Error('No factor');
  expect(factor.totp.uri).toContain(`secret=${factor.totp.secret}`);
  expect((await mfa.enroll({ factorType: 'totp' })).error?.code).toBe('mfa_factor_name_conflict');

  const factorId = factor.id;
  const wrong = await mfa.challengeAndVerify({ factorId, code: 'abcdef' });
  expect(wrong.error?.code).toBe('mfa_verification_failed');
  expect(await phone.call('my_workspace')).toMatchObject({ mfa_ok: false });
  await mfa.challengeAndVerify({ factorId, code: totpCode(factor.totp.secret, Date.now()) });
  expect(await phone.call('my_workspace')).toMatchObject({ mfa_ok: true });
  expect((await mfa.listFactors()).data?.totp).toHaveLength(1);

  const thief = newDevice(sandbox);
  await thief.signIn('doctor@tuvela.test');
  expect((await thief.auth.mfa.unenroll({ factorId })).error?.code).toBe('insufficient_aal');
  expect((await mfa.unenroll({ factorId })).error).toBeNull();
});
