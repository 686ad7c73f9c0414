import { afterAll, beforeAll, expect, test } from 'vitest';
import { inserts } from '../../everything';
import { type Sandbox, startSandbox } from '../../server';
import { newDevice } from '../../test_client';

let sandbox: Sandbox;
let phone: ReturnType<typeof newDevice>;
beforeAll(async () => {
  sandbox = await startSandbox();
  phone = newDevice(sandbox);
  await phone.signIn('patient@tuvela.test');
});
afterAll(() => sandbox.close());

test('everybody reads their own rows only', async () => {
  const { data } = await phone.rest.schema('identity').from('account_identity').select();
  expect(data).toEqual([{ user_id: expect.any(String), status: 'VERIFIED' }]);
  const visitor = newDevice(sandbox).rest.schema('identity').from('account_identity').select();
  expect((await visitor).data).toEqual([]);
});

test('what cannot be answered fails as in the hosted backend', async () => {
  const identity = phone.anyRest.schema('identity');
  const failures = await Promise.all([
    identity.from('account_identity').select().eq('status', 'REJECTED').single(),
    identity.from('account_identity').insert({ status: 'VERIFIED' }),
    identity.from('unknown').select(),
    phone.anyRest.schema('secret').from('account_identity').select(),
    phone.anyRest.schema('app').rpc('toString'),
    phone.anyRest.schema('identity').rpc('my_home_summary'),
    phone.anyRest.from('measurements').select().eq('patient_id', '7'),
    phone.anyRest.schema('app').rpc('read_conversation', { p_conv: '7' }),
  ]);
  expect(failures.map(({ status, error }) => [status, error?.code])).toEqual([
    [406, 'PGRST116'],
    [403, '42501'],
    [404, 'PGRST205'],
    [406, 'PGRST106'],
    [404, 'PGRST202'],
    [404, 'PGRST202'],
    [400, '22P02'],
    [400, '22P02'],
  ]);
});

test('a table that takes rows takes all that are sent, or none', async () => {
  inserts.identity.account_identity = ({ status = '' }, caller, tables) => {
    caller.must(status !== 'FORBIDDEN');
    tables.maintenance.insert({ messageFr: status, messageEn: status, until: null });
  };
  const table = phone.anyRest.schema('identity').from('account_identity');
  const refused = await table.insert([{ status: 'first' }, { status: 'FORBIDDEN' }]);
  expect(refused).toMatchObject({ status: 400, error: { message: 'FORBIDDEN' } });
  expect(await phone.call('platform_status')).toMatchObject({ maintenance: false });
  expect(await table.insert({ status: 'second' })).toMatchObject({ status: 201, error: null });
  expect(await phone.call('platform_status')).toMatchObject({ message_fr: 'second' });
  delete inserts.identity.account_identity;
});
