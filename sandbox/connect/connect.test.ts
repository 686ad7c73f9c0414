import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

async function signedIn(email: string) {
  const device = newDevice(sandbox);
  await device.signIn(email);
  return device;
}

test('people see and mark their own notifications only', async () => {
  const patient = await signedIn('patient@tuvela.test');
  const doctor = await signedIn('doctor@tuvela.test');
  const { data } = await patient.rest.from('notifications').select('id, read_at').is('read_at', null);
  const p_id = data?.[0]?.id ?? '';
  const count = await patient.call('unread_notification_count');
  expect(data).toHaveLength(count);

  await expect(doctor.call('mark_notification_read', { p_id })).rejects.toThrow('FORBIDDEN');
  await patient.call('mark_notification_read', { p_id });
  await patient.call('mark_notification_read', { p_id });
  expect(await patient.call('unread_notification_count')).toBe(count - 1);

  const doctorsCount = await doctor.call('unread_notification_count');
  await patient.call('mark_all_notifications_read');
  expect(await patient.call('unread_notification_count')).toBe(0);
  expect(await doctor.call('unread_notification_count')).toBe(doctorsCount);
});

test('the choice whether messages are shown belongs to each person', async () => {
  const nurse = await signedIn('nurse@tuvela.test');
  expect(await nurse.call('my_notification_display')).toEqual({ show_message_preview: false });
  for (const p_preview of [true, false, true]) {
    await nurse.call('set_notification_display', { p_preview });
    expect(await nurse.call('my_notification_display')).toEqual({ show_message_preview: p_preview });
  }
  const midwife = await signedIn('midwife@tuvela.test');
  expect(await midwife.call('my_notification_display')).toEqual({ show_message_preview: false });
});

test('unread messages are those of others', async () => {
  const totals = ['patient', 'doctor', 'nurse', 'insurance'].map(async (account) =>
    (await signedIn(`${account}@tuvela.test`)).call('my_unread_total'),
  );
  expect(await Promise.all(totals)).toEqual([2, 1, 0, 0]);
});

test('what a mother writes to the doctor of her child is not read by the other parent', async () => {
  const [mother, father] = [await signedIn('patient@tuvela.test'), await signedIn('christian@tuvela.test')];
  const asked = {
    p_patient: seedId('patient Nathan'),
    p_professional: seedUserId('DOCTOR'),
    p_kind: 'CLINICAL',
    p_subject: 'Nathan',
  } as const;
  const conversation = await mother.call('start_care_conversation', asked);
  expect(await mother.call('start_care_conversation', asked)).toBe(conversation);
  expect(await father.call('start_care_conversation', asked)).not.toBe(conversation);
  const read = { p_conv: conversation, p_before: null, p_before_id: null, p_limit: 30 } as const;
  await expect(father.call('read_conversation', read)).rejects.toThrow('FORBIDDEN');
});
