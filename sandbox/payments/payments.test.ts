import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

async function signedIn(account: string) {
  const device = newDevice(sandbox);
  await device.signIn(`${account}@tuvela.test`);
  const checkOut = (key: string, planCode: string, relationship?: string) =>
    device.call('create_subscription_checkout', {
      p_plan_code: planCode,
      p_idempotency_key: key,
      ...(relationship && { p_private_relationship_id: relationship }),
    });
  const statusOf = async (id: string) =>
    (await device.rest.from('payments').select('status').eq('id', id).single()).data?.status;
  return { ...device, checkOut, statusOf };
}

test('one key begins one payment, a second one waits for its end, and two agents make a receipt of it', async () => {
  const midwife = await signedIn('midwife');
  const { payment_id: id } = await midwife.checkOut('app-1', 'MIDWIFE_USD');
  expect((await midwife.checkOut('app-1', 'MIDWIFE_USD')).payment_id).toBe(id);
  await expect(midwife.checkOut('app-2', 'MIDWIFE_USD')).rejects.toThrow(/^PAYMENT_ALREADY_IN_PROGRESS/);
  await expect(midwife.checkOut('app-2', 'DOCTOR_USD')).rejects.toThrow(/^PLAN_NOT_ELIGIBLE/);

  const { payment_code: code } = await midwife.call('request_manual_payment', { p_payment: id });
  await decide(sandbox, 'collect_payment', code, { agent: 'Mado' });
  await expect(decide(sandbox, 'confirm_payment', code, { agent: 'Mado' })).rejects.toThrow('FORBIDDEN');
  expect(await midwife.statusOf(id)).toBe('pending');
  await decide(sandbox, 'confirm_payment', code, { agent: 'Papy' });
  expect(await midwife.statusOf(id)).toBe('succeeded');
  expect((await midwife.call('my_subscription_state')).active).toBe(true);
  const { data } = await midwife.rest.from('receipts').select().order('issued_at', { ascending: false });
  expect(data).toHaveLength(6);
  expect(data?.[0]).toMatchObject({ amount_minor: 500, method: 'CASH' });

  const patient = await signedIn('patient');
  await expect(patient.call('receipt_detail', { p_receipt: data?.[0]?.id ?? '' })).rejects.toThrow(
    'FORBIDDEN',
  );
  expect(await patient.statusOf(id)).toBeUndefined();
  await decide(sandbox, 'refund_payment', data?.[0]?.receipt_number ?? '', { reason: 'Payé deux fois' });
  const { data: notes } = await midwife.rest.from('credit_notes').select();
  expect(notes).toMatchObject([
    { amount_minor: 500, reason: `Payé deux fois (${data?.[0]?.receipt_number})` },
  ]);
  expect(await midwife.call('my_subscriptions_overview')).toMatchObject([
    { months_paid: 5, total_paid_minor: 2500, up_to_date: false },
  ]);
});

test('a private doctor begins once she is paid, and is owed the money', async () => {
  const patient = await signedIn('paramedic');
  const doctor = await signedIn('doctor');
  const { data } = await doctor.auth.getUser();
  const p_doctor = data.user?.id ?? '';
  await patient.call('request_doctor_follow', { p_doctor, p_kind: 'PRIVATE', p_message: null });
  const [request] = (await doctor.call('incoming_follow_requests')) ?? [];
  await doctor.call('respond_doctor_follow', {
    p_request: request?.id ?? '',
    p_accept: true,
    p_reason: null,
  });
  const follow = async () => (await patient.call('my_follow_requests'))?.[0];
  const relationship = (await follow())?.private_relationship_id ?? '';
  const doctors = (await patient.call('my_care_doctors'))?.length ?? 0;

  await expect(patient.checkOut('app-1', 'PRIVATE_DOCTOR_USD')).rejects.toThrow('PLAN_NOT_ELIGIBLE');
  const { payment_id: id } = await patient.checkOut('app-1', 'PRIVATE_DOCTOR_USD', relationship);
  const ask = (phone: string) => patient.request(`/payments/${id}/initiate`, { phone });
  expect(await (await ask('81234')).json()).toEqual({ error: 'INVALID_PHONE' });
  expect((await ask('+243812345678')).ok).toBe(true);
  await decide(sandbox, 'approve_mobile_payment', '+243812345678');
  expect((await ask('+243812345678')).ok).toBe(false);
  expect((await follow())?.private_status).toBe('ACTIVE');
  expect(await patient.call('my_care_doctors')).toHaveLength(doctors + 1);

  expect(await doctor.call('my_provider_balance')).toEqual([{ currency: 'USD', balance_minor: 5000 }]);
  await decide(sandbox, 'pay_doctor', 'Tshimanga');
  expect(await doctor.call('my_provider_balance')).toEqual([{ currency: 'USD', balance_minor: 0 }]);

  await decide(sandbox, 'move_clock', '', { days: '31' });
  expect((await follow())?.private_status).toBe('PAYMENT_LAPSED');
});

test('a payment that nobody approves expires, and one whose money an agent has taken never does', async () => {
  const hospital = await signedIn('hospital');
  const { payment_id: id } = await hospital.checkOut('app-1', 'FACILITY_USD');
  await decide(sandbox, 'move_clock', '', { days: '40' });
  expect(await hospital.statusOf(id)).toBe('expired');
  const { payment_id: other } = await hospital.checkOut('app-2', 'FACILITY_USD');
  expect(other).not.toBe(id);
  const { payment_code: code } = await hospital.call('request_manual_payment', { p_payment: other });
  await decide(sandbox, 'collect_payment', code, { agent: 'Mado' });
  await decide(sandbox, 'move_clock', '', { days: '43' });
  expect(await hospital.statusOf(other)).toBe('pending');
});

test('money that comes by phone and through an agent pays two months, and the same money pays one', async () => {
  const nurse = await signedIn('nurse');
  const { payment_id: id } = await nurse.checkOut('app-1', 'NURSE_USD');
  const phone = '+243899999999';
  await nurse.request(`/payments/${id}/initiate`, { phone });
  const { payment_code: code } = await nurse.call('request_manual_payment', { p_payment: id });
  const paid = async () => (await nurse.call('my_subscriptions_overview'))?.[0]?.months_paid ?? 0;
  const before = await paid();
  await decide(sandbox, 'collect_payment', code, { agent: 'Mado' });
  await decide(sandbox, 'approve_mobile_payment', phone);
  expect(await paid()).toBe(before + 1);
  // The second agent takes longer than the code was good for.
  await decide(sandbox, 'move_clock', '', { days: '46' });
  await decide(sandbox, 'confirm_payment', code, { agent: 'Papy' });
  expect(await paid()).toBe(before + 2);
  await expect(decide(sandbox, 'confirm_payment', code, { agent: 'Papy' })).rejects.toThrow();
  await expect(decide(sandbox, 'approve_mobile_payment', phone)).rejects.toThrow();
  expect(await paid()).toBe(before + 2);
});
