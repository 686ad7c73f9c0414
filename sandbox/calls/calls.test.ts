import { afterEach, beforeEach, expect, test } from 'vitest';
import { seedConversationId } from '../connect/conversation_seeds';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';

const p_conv = seedConversationId('DOCTOR NURSE');
let sandbox: Sandbox;
/** Seconds after the start. */
let later = 0;

beforeEach(async () => {
  later = 0;
  sandbox = await startSandbox({ now: () => Date.now() + later * 1000 });
});
afterEach(() => sandbox.close());

async function signedIn(name: string) {
  const device = newDevice(sandbox);
  await device.signIn(`${name}@tuvela.test`);
  return device;
}
type Device = Awaited<ReturnType<typeof signedIn>>;

async function call(device: Device, conversation = p_conv, p_type: 'AUDIO' | 'VIDEO' = 'AUDIO') {
  const p_client_call_id = crypto.randomUUID();
  const asked = { p_conv: conversation, p_type, p_client_call_id };
  const started = await device.call('start_call', asked);
  // An answer that got lost is asked for again.
  expect((await device.call('start_call', asked)).call_id).toBe(started.call_id);
  return started;
}

const progress = async (device: Device, p_call: string) => {
  const { status, end_reason, callees } = await device.call('call_progress', { p_call });
  return [status, end_reason, callees?.[0]?.reach];
};

const ringingFor = async (device: Device) => {
  const { data } = await device.rest
    .from('call_participants')
    .select('call_id, calls!inner(status, call_type, created_at)')
    .eq('role', 'CALLEE')
    .is('response', null)
    .eq('calls.status', 'RINGING')
    .throwOnError();
  return data.map(({ call_id }) => call_id);
};

const newsOf = async (device: Device) => {
  const { data } = await device.rest
    .from('notifications')
    .select('category')
    .is('read_at', null)
    .throwOnError();
  return data.map(({ category }) => category).filter((category) => category.startsWith('CALL_'));
};

test('a call rings, is answered on one phone, and stands in the conversation with its length', async () => {
  const [doctor, nurse, elsewhere] = [
    await signedIn('doctor'),
    await signedIn('nurse'),
    await signedIn('nurse'),
  ];
  const p_call = (await call(doctor)).call_id ?? '';
  expect(await ringingFor(nurse)).toEqual([p_call]);
  expect(await ringingFor(doctor)).toEqual([]);
  expect(await newsOf(nurse)).toEqual(['CALL_INCOMING']);
  expect(await progress(doctor, p_call)).toEqual(['RINGING', null, null]);
  await nurse.call('call_ringing', { p_call });
  expect(await progress(doctor, p_call)).toEqual(['RINGING', null, 'RINGING']);
  expect((await nurse.request(`/calls/${p_call}/join`, {})).status).toBe(400);
  await expect(doctor.call('respond_call', { p_call, p_accept: true })).rejects.toThrow('NOT_CALL_RECIPIENT');

  await nurse.call('respond_call', { p_call, p_accept: true });
  await nurse.call('respond_call', { p_call, p_accept: true });
  await expect(elsewhere.call('respond_call', { p_call, p_accept: true })).rejects.toThrow('CALL_NOT_FOUND');
  await elsewhere.call('end_call', { p_call });
  for (const device of [doctor, nurse]) {
    const { url, token } = await (await device.request(`/calls/${p_call}/join`, {})).json();
    expect([url, token]).toEqual([expect.stringContaining('ws://'), expect.any(String)]);
  }
  expect(await progress(doctor, p_call)).toEqual(['ACCEPTED', null, 'ACCEPTED']);
  expect(await newsOf(nurse)).toEqual([]);

  later = 65;
  await nurse.call('end_call', { p_call });
  await doctor.call('end_call', { p_call });
  expect((await doctor.call('conversation_calls', { p_conv }))?.[0]).toMatchObject({
    mine: true,
    status: 'ENDED',
    seconds: expect.closeTo(65, -1),
  });
});

test('a call that nobody answers is missed, whether the caller gives up or the time does', async () => {
  const [doctor, nurse] = [await signedIn('doctor'), await signedIn('nurse')];
  const first = (await call(doctor)).call_id ?? '';
  await doctor.call('end_call', { p_call: first });
  expect(await progress(nurse, first)).toEqual(['MISSED', 'CALLER_CANCELLED', null]);
  const second = (await call(doctor)).call_id ?? '';
  later = 46;
  expect(await ringingFor(nurse)).toEqual([]);
  expect(await progress(doctor, second)).toEqual(['MISSED', null, null]);
  expect(await newsOf(nurse)).toEqual(['CALL_MISSED', 'CALL_MISSED']);
  const inbox = (await nurse.call('my_inbox')).map((row) => ('my_inbox' in row ? row.my_inbox : row));
  expect(inbox.find(({ id }) => id === p_conv)?.last_call).toEqual({
    mine: false,
    status: 'MISSED',
    type: 'AUDIO',
  });
});

test('declined, busy, failed, and ended by a phone that has gone', async () => {
  const [doctor, nurse, midwife] = [
    await signedIn('doctor'),
    await signedIn('nurse'),
    await signedIn('midwife'),
  ];
  const declined = (await call(doctor)).call_id ?? '';
  await nurse.call('respond_call', { p_call: declined, p_accept: false });
  expect(await progress(doctor, declined)).toEqual(['DECLINED', null, 'DECLINED']);

  const failing = (await call(doctor)).call_id ?? '';
  const busy = await call(midwife, seedConversationId('NURSE MIDWIFE'));
  expect(busy).toMatchObject({ available: true, status: 'BUSY' });
  await nurse.call('respond_call', { p_call: failing, p_accept: true });
  later = 31;
  expect(await progress(doctor, failing)).toEqual(['FAILED', null, 'ACCEPTED']);

  const p_call = (await call(doctor)).call_id ?? '';
  await nurse.call('respond_call', { p_call, p_accept: true });
  for (const device of [doctor, nurse]) await device.request(`/calls/${p_call}/join`, {});
  later = 110;
  await progress(doctor, p_call);
  later = 130;
  expect(await progress(doctor, p_call)).toEqual(['ENDED', null, 'ACCEPTED']);
});

test('whoever can’t be called is not rung, and the caller learns why', async () => {
  const [doctor, patient] = [await signedIn('doctor'), await signedIn('patient')];
  const reason = async (device: Device, name: string, type?: 'VIDEO') =>
    (await call(device, seedConversationId(name), type)).reason;
  expect(await reason(patient, 'PATIENT Sarah')).toBe('CALLS_NOT_ACCEPTED_BY_RECIPIENT');
  expect(await reason(patient, 'PATIENT PHARMACY', 'VIDEO')).toBe('VIDEO_NOT_ALLOWED_FOR_CONTEXT');
  const unreachable = (await call(doctor)).call_id ?? '';
  expect(await progress(doctor, unreachable)).toEqual(['RINGING', null, 'UNREACHABLE']);
  await expect(progress(patient, unreachable)).rejects.toThrow('CALL_NOT_FOUND');

  const nurse = await signedIn('nurse');
  await decide(sandbox, 'switch_call_second_factor', 'Ask');
  await expect(nurse.call('respond_call', { p_call: unreachable, p_accept: true })).rejects.toThrow(
    'MFA_REQUIRED',
  );
  await decide(sandbox, 'switch_call_service', 'Off');
  expect((await doctor.request(`/calls/${unreachable}/join`, {})).status).toBe(503);
  expect(await reason(doctor, 'DOCTOR NURSE')).toBe('CALL_PROVIDER_NOT_CONFIGURED');
});
