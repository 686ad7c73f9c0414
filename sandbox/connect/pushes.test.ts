import { afterAll, beforeAll, expect, test } from 'vitest';
import type { PushDataMessage, PushPayload } from '../../contract/connect/push';
import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { newDevice, signedInDevice } from '../test_client';
import { seedConversationId } from './conversation_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const conversation = seedConversationId('DOCTOR NURSE');

const signedIn = (name: string) => signedInDevice(sandbox, name);

const send = (device: ReturnType<typeof newDevice>, body: string) =>
  device.call('send_message', {
    p_conv: conversation,
    p_body: body,
    p_client_message_id: crypto.randomUUID(),
  });

async function fetchPushes(token: string): Promise<(PushDataMessage | undefined)[]> {
  const waiting: PushPayload[] = await (await fetch(`${sandbox.url}/push/${token}`)).json();
  return waiting.map(({ data }) => data);
}

test('a phone gets each message once, with its text only where that is allowed, until it signs out', async () => {
  const [doctor, nurse] = [await signedIn('doctor'), await signedIn('nurse')];
  await nurse.call('register_push_token', { p_token: 'nurse-phone' });
  await send(doctor, 'Le résultat est là.');
  const [neutral, ...others] = await fetchPushes('nurse-phone');
  expect(neutral).toMatchObject({ kind: 'MESSAGE', conversation_id: conversation, body: 'Nouveau message' });
  expect(others).toEqual([]);
  expect(await fetchPushes('nurse-phone')).toEqual([]);

  await nurse.call('set_notification_display', { p_preview: true });
  await send(doctor, 'Il est bon.');
  expect((await fetchPushes('nurse-phone'))[0]?.body).toBe('Il est bon.');

  await nurse.auth.signOut();
  await send(doctor, 'Personne ne lit ceci.');
  expect(await fetchPushes('nurse-phone')).toEqual([]);
});

test('whatever reaches the notification centre reaches the phone, in its owner’s words', async () => {
  const [patient, doctor] = [await signedIn('patient'), await signedIn('doctor')];
  await doctor.call('register_push_token', { p_token: 'doctor-phone' });
  await patient.call('request_immediate_consultation', {
    p_patient: seedId('patient PATIENT'),
    p_doctor: seedUserId('DOCTOR'),
    p_mode: 'AUDIO',
    p_reason: null,
  });
  const [push, ...others] = await (await fetch(`${sandbox.url}/push/doctor-phone`)).json();
  expect(push).toMatchObject({
    data: { kind: 'IMMEDIATE_CONSULTATION_REQUEST' },
    notification: { body: 'Un patient veut vous voir maintenant : répondez sous 15 minutes.' },
  });
  expect(others).toEqual([]);
});

test('a phone without a session answers by its signature, once', async () => {
  const [doctor, nurse] = [await signedIn('doctor'), await signedIn('nurse')];
  await nurse.call('register_push_token', { p_token: 'other-phone' });
  await send(doctor, 'Vous venez ?');
  const [push] = await fetchPushes('other-phone');
  const nobody = newDevice(sandbox);
  const reply = async (sig: string, text = 'Oui.') => {
    const answer = await nobody.request('/calls/reply', {
      notification_id: push?.notification_id,
      sig,
      text,
    });
    return [answer.status, await answer.json()];
  };

  expect(await reply('forged')).toEqual([403, { error: 'INVALID_SIGNATURE' }]);
  expect(await reply(push?.reply_sig ?? '')).toEqual([200, { status: 'SENT' }]);
  expect(await reply(push?.reply_sig ?? '', 'Encore')).toEqual([403, { error: 'INVALID_SIGNATURE' }]);
  const page = { p_conv: conversation, p_before: null, p_before_id: null, p_limit: 2 };
  const [newest, before] = await doctor.call('read_conversation', page);
  expect([newest?.body, before?.body]).toEqual(['Oui.', 'Vous venez ?']);

  const ringing = { notification_id: push?.notification_id, sig: push?.reply_sig };
  expect((await nobody.request('/calls/ringing', ringing)).status).toBe(403);
  const [line] = await (await fetch(`${sandbox.url}/operator/pushes`)).json();
  expect(line.phone_answered).toBe('INVALID_SIGNATURE: "Oui.", SENT: "Oui.", INVALID_SIGNATURE');
});

test('a call rings on the phone, whose notification says so to the caller, until it is missed', async () => {
  const [doctor, nurse] = [await signedIn('doctor'), await signedIn('nurse')];
  await nurse.call('register_push_token', { p_token: 'ringing-phone' });
  const { call_id } = await doctor.call('start_call', {
    p_conv: conversation,
    p_type: 'VIDEO',
    p_client_call_id: crypto.randomUUID(),
  });
  const p_call = call_id ?? '';
  const [push] = await fetchPushes('ringing-phone');
  expect(push).toMatchObject({ kind: 'CALL_INCOMING', call_id, call_type: 'VIDEO' });
  const report = { notification_id: push?.notification_id, sig: push?.ring_sig };
  expect((await newDevice(sandbox).request('/calls/ringing', report)).ok).toBe(true);
  expect((await doctor.call('call_progress', { p_call })).callees?.[0]?.reach).toBe('RINGING');
  await doctor.call('end_call', { p_call });
  expect(await fetchPushes('ringing-phone')).toEqual([
    expect.objectContaining({ kind: 'CALL_MISSED', call_id }),
  ]);
});
