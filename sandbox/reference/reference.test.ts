import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const searchSignedOut = async (text: string) => {
  const reply = await fetch(`${sandbox.url}/api/reference/facilities?q=${encodeURIComponent(text)}`);
  return reply.json();
};

test('facilities are found by their name and city, signed in or not', async () => {
  const phone = newDevice(sandbox);
  const search = { p_q: 'HOPITAL  bukavu', p_limit: 20 };
  await expect(phone.call('facility_search', search)).rejects.toThrow('AUTH_REQUIRED');
  await phone.signIn('nurse@tuvela.test');
  await phone.register('nurse');
  const found = await phone.call('facility_search', search);
  expect(found).toEqual([
    expect.objectContaining({
      name: 'Hôpital général Ruzizi',
      type: 'HOSPITAL',
      city: 'Bukavu',
      verified: true,
    }),
  ]);
  expect(await searchSignedOut(search.p_q)).toEqual(found);
  expect(await phone.call('facility_search', { ...search, p_q: 'mutuelle' })).toEqual([]);
});

test('a facility that was refused is no longer offered', async () => {
  expect(await searchSignedOut('boboto')).toEqual([expect.objectContaining({ verified: false })]);
  await decide(sandbox, 'refuse_application', 'Clinique Boboto', { reason: 'Autorisation expirée' });
  expect(await searchSignedOut('boboto')).toEqual([]);
});
