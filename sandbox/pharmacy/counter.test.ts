import { afterAll, beforeAll, expect, test } from 'vitest';
import type { OpenedPrescriptionItem } from '../../contract/pharmacy/counter';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedPrescriptionId } from './prescription_seeds';
import { seedShopProductId } from './stock_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const signIn = (account: string) => signedInDevice(sandbox, account);
type Phone = Awaited<ReturnType<typeof signIn>>;

const p_org = seedId('organisation PHARMACY');

async function codeOf(patient: Phone, name: string): Promise<string> {
  const { data } = await patient.rest
    .from('prescription_versions')
    .select('qr_token')
    .eq('prescription_id', seedPrescriptionId(name))
    .single()
    .throwOnError();
  return data.qr_token ?? '';
}

const open = async (counter: Phone, p_token: string) =>
  (await counter.call('pharmacy_open_prescription', { p_token, p_org }))?.items ?? [];

const dispense = (
  counter: Phone,
  p_token: string,
  item: OpenedPrescriptionItem | undefined,
  product: string,
  lot: string,
  quantity: number,
) =>
  counter.call('dispense_prescription', {
    p_token,
    p_org,
    p_lines: [
      {
        item_id: item?.item_id ?? '',
        product_id: seedShopProductId(product),
        lot_id: seedId(`lot ${lot}`),
        quantity,
      },
    ],
  });

test('a line is sold in parts, never twice, and the first part begins the treatment', async () => {
  const [patient, counter, doctor] = await Promise.all([
    signIn('patient'),
    signIn('pharmacy'),
    signIn('doctor'),
  ]);
  const code = await codeOf(patient, 'PATIENT infection');
  const [, amoxicillin] = await open(counter, ` ${code.toLowerCase().replaceAll('-', '')} `);
  expect(amoxicillin).toMatchObject({ medication_name: 'Amoxicilline (Amoxilembe)', remaining: 21 });

  const treatments = () =>
    doctor.rest
      .from('notifications')
      .select('title_key')
      .eq('title_key', 'notifPharmacyPurchaseCompleted')
      .throwOnError();
  const before = (await treatments()).data.length;
  await dispense(counter, code, amoxicillin, 'AMOX-500-GEL', 'AMX-77', 6);
  expect((await treatments()).data).toHaveLength(before + 1);
  expect((await open(counter, code))[1]?.remaining).toBe(15);
  await expect(dispense(counter, code, amoxicillin, 'AMOX-500-GEL', 'AMX-77', 16)).rejects.toThrow(
    'MORE_THAN_PRESCRIBED',
  );
  await expect(dispense(counter, code, amoxicillin, 'AMOX-500-GEL', 'DOL-2409', 1)).rejects.toThrow(
    'FORBIDDEN',
  );
  await dispense(counter, code, amoxicillin, 'AMOX-500-GEL', 'AMX-77', 15);
  expect((await treatments()).data).toHaveLength(before + 1);

  const p_lines = [{ item_id: amoxicillin?.item_id ?? '' }];
  await expect(counter.call('confirm_prescription_sale', { p_token: code, p_org, p_lines })).rejects.toThrow(
    'MORE_THAN_PRESCRIBED',
  );
  await expect(open(patient, code)).rejects.toThrow('FORBIDDEN');

  // Her doctor also hears of what she had begun before she bought it.
  const p_item = (await open(counter, code))[2]?.item_id ?? '';
  await patient.call('create_plan_from_prescription', { p_item, p_reminder_times: ['08:00'] });
  const twice = [{ item_id: p_item }, { item_id: p_item }];
  await counter.call('confirm_prescription_sale', { p_token: code, p_org, p_lines: twice });
  expect((await treatments()).data).toHaveLength(before + 2);
  const p_prescription = seedPrescriptionId('PATIENT infection');
  const { phases } = await patient.call('prescription_activity', { p_prescription });
  expect(phases?.flatMap(({ items }) => items ?? [])).toContainEqual({
    name: 'Sels de réhydratation orale',
    quantity: 6,
  });
});

test('two counters that sell two prescriptions at once never sell the same pack', async () => {
  const [patient, nurse, owner, assistant] = (await Promise.all(
    ['patient', 'nurse', 'pharmacy', 'odile'].map(signIn),
  )) as [Phone, Phone, Phone, Phone];
  const codes = await Promise.all([codeOf(patient, 'PATIENT infection'), codeOf(nurse, 'NURSE pain')]);
  const sell = async (counter: Phone, code: string) =>
    dispense(counter, code, (await open(counter, code))[0], 'PARA-500-CP', 'DOL-2402', 30);
  const outcomes = await Promise.allSettled([sell(owner, codes[0]), sell(assistant, codes[1])]);
  expect(
    outcomes.map((outcome) => (outcome.status === 'rejected' ? String(outcome.reason) : 'sold')).sort(),
  ).toEqual(['Error: INSUFFICIENT_STOCK', 'sold']);
  const shop = await owner.call('my_shop', { p_org, p_q: 'dolokin', p_availability: null });
  expect(shop?.items?.[0]?.stock).toBe(510);
});

test('who only serves sees the shop and changes nothing in it', async () => {
  const [owner, assistant] = await Promise.all([signIn('pharmacy'), signIn('odile')]);
  const shopOf = (phone: Phone) => phone.call('my_shop', { p_org, p_q: 'malakita', p_availability: null });
  const p = {
    unit_price_minor: 1250,
    quantity: 4,
    location: '',
    availability: 'TEMP_UNAVAILABLE',
    currency: 'USD',
  } as const;
  const p_product = seedShopProductId('AL-20-120-CP');
  expect((await shopOf(assistant))?.can_manage).toBe(false);
  await expect(assistant.call('shop_update_item', { p_product, p })).rejects.toThrow('FORBIDDEN');
  await owner.call('shop_update_item', { p_product, p });
  const { items, counts } = (await shopOf(owner)) ?? {};
  expect(items).toEqual([expect.objectContaining({ unit_price_minor: 1250, currency: 'USD', stock: 48 })]);
  expect(counts).toEqual({ total: 1, available: 0, temp_unavailable: 1, unavailable: 0 });
});

test('an order goes its way once, and is refused only with a reason', async () => {
  const counter = await signIn('pharmacy');
  const update = (
    name: string,
    p_status: 'ACCEPTED' | 'REJECTED' | 'OUT_FOR_DELIVERY' | 'COMPLETED',
    p_note: string | null = null,
  ) => counter.call('pharmacy_order_update', { p_order: seedId(`order ${name}`), p_status, p_note });
  const statusOf = async (name: string) =>
    (await counter.call('pharmacy_orders_inbox', { p_org }))?.find(({ id }) => id === seedId(`order ${name}`))
      ?.status;
  await expect(update('new', 'COMPLETED')).rejects.toThrow('INVALID_ORDER_TRANSITION');
  await expect(update('accepted', 'OUT_FOR_DELIVERY')).rejects.toThrow('INVALID_ORDER_TRANSITION');
  await expect(update('new', 'REJECTED', ' a ')).rejects.toThrow('REASON_REQUIRED');
  await update('new', 'REJECTED', 'Fermé');
  expect(await statusOf('new')).toBe('REJECTED');
  await update('on its way', 'COMPLETED');
  await update('on its way', 'COMPLETED');
  expect(await statusOf('on its way')).toBe('COMPLETED');
});

test('what a patient has ordered is hers once it was handed over, and both sides hear of it', async () => {
  const [patient, counter] = await Promise.all([signIn('patient'), signIn('pharmacy')]);
  const heard = async (phone: Phone, titleKey: string) =>
    (await phone.rest.from('notifications').select('id').eq('title_key', titleKey).throwOnError()).data
      .length;
  const [ordersBefore, statesBefore] = await Promise.all([
    heard(counter, 'notifPharmacyOrder'),
    heard(patient, 'notifPharmacyOrderStatus'),
  ]);
  const p_prescription = seedPrescriptionId('PATIENT pressure');
  const about = { p_prescription, p_zone: null };
  const { offers } = await patient.call('prescription_pharmacy_offers', about);
  const items = offers?.find(({ org_id }) => org_id === p_org)?.items.filter(({ available }) => available);
  await patient.call('create_pharmacy_order', {
    ...about,
    p_org,
    p_items: items?.map(({ item_id }) => item_id) ?? [],
    p_delivery_mode: 'PICKUP',
    p_address: null,
    p_phone: null,
  });
  expect(await heard(counter, 'notifPharmacyOrder')).toBe(ordersBefore + 1);

  const [order] = (await counter.call('pharmacy_orders_inbox', { p_org })) ?? [];
  expect(order).toMatchObject({ status: 'SUBMITTED', patient_name: 'Nsimba Makiese Grâce' });
  for (const p_status of ['ACCEPTED', 'READY', 'COMPLETED'] as const) {
    await counter.call('pharmacy_order_update', { p_order: order?.id ?? '', p_status, p_note: null });
  }
  expect(await heard(patient, 'notifPharmacyOrderStatus')).toBe(statesBefore + 3);
  const { phases } = await patient.call('prescription_activity', { p_prescription });
  expect(phases).toEqual([expect.objectContaining({ pharmacy: 'Pharmacie Bomoyi' })]);
});

test('a prescription that was cancelled is neither opened nor sold', async () => {
  const [counter, patient] = await Promise.all([signIn('pharmacy'), signIn('patient')]);
  const p_token = await codeOf(patient, 'PATIENT pressure');
  const [item] = await open(counter, p_token);
  await decide(sandbox, 'revoke_prescription', seedPrescriptionId('PATIENT pressure'));
  expect(await counter.call('pharmacy_open_prescription', { p_token, p_org })).toMatchObject({
    dispensable: false,
    status: 'REVOKED',
  });
  const p_lines = [{ item_id: item?.item_id ?? '' }];
  await expect(counter.call('confirm_prescription_sale', { p_token, p_org, p_lines })).rejects.toThrow(
    'FORBIDDEN',
  );
});
