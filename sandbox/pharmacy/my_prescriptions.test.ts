import { afterAll, beforeAll, expect, test } from 'vitest';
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

const signedIn = (name: string) => signedInDevice(sandbox, name);

const infection = seedPrescriptionId('PATIENT infection');

test('pharmacies of the zone offer what they have, at the price that stands in their shop', async () => {
  const patient = await signedIn('patient');
  const offersIn = async (zone: string | null) => {
    const answer = await patient.call('prescription_pharmacy_offers', {
      p_prescription: infection,
      p_zone: zone,
    });
    return (answer.offers ?? []).map(
      ({ name, available_count, items_count }) => `${name} ${available_count}/${items_count}`,
    );
  };
  expect(await offersIn(null)).toEqual(['Pharmacie Elombe 3/3', 'Pharmacie Bomoyi 3/3']);
  expect(await offersIn('CD-KN')).toContain('Pharmacie Mwana Nsuka 2/3');
  expect(await offersIn('CD-TO')).toEqual([]);

  const pharmacy = await signedIn('pharmacy');
  await pharmacy.call('shop_update_item', {
    p_product: seedShopProductId('SRO-SACHET'),
    p: { unit_price_minor: 100, quantity: 5, location: '', availability: 'AVAILABLE', currency: 'CDF' },
  });
  // Six sachets are prescribed.
  expect(await offersIn(null)).toContain('Pharmacie Bomoyi 2/3');
});

test('nobody else reads, orders or begins what was prescribed to her', async () => {
  const doctor = await signedIn('doctor');
  const [mine] = (await (await signedIn('patient')).call('my_prescriptions_status')) ?? [];
  const about = { p_prescription: infection };
  const tries = [
    () => doctor.call('prescription_activity', about),
    () => doctor.call('prescription_pharmacy_offers', { ...about, p_zone: null }),
    () =>
      doctor.call('create_pharmacy_order', {
        ...about,
        p_org: seedId('organisation PHARMACY'),
        p_items: [mine?.items?.[0]?.item_id ?? ''],
        p_delivery_mode: 'PICKUP',
        p_zone: null,
        p_address: null,
        p_phone: null,
      }),
    () =>
      doctor.call('create_plan_from_prescription', {
        p_item: mine?.items?.[0]?.item_id ?? '',
        p_reminder_times: ['08:00'],
      }),
  ];
  for (const attempt of tries) await expect(attempt()).rejects.toThrow('FORBIDDEN');
  expect(await doctor.call('my_prescriptions_status')).toEqual([]);
  expect((await doctor.rest.from('prescriptions').select('id')).data).toEqual([]);
});

test('what a pharmacy hands over counts as bought, and its treatment begins', async () => {
  const patient = await signedIn('patient');
  const stomach = seedPrescriptionId('PATIENT stomach');
  const tracked = async () =>
    (await patient.call('my_prescriptions_status'))?.find((row) => row.prescription_id === stomach);
  expect(await tracked()).toMatchObject({ stage: 'partially_bought', items_total: 3, items_bought: 1 });
  await decide(sandbox, 'hand_over_pharmacy_order', 'Pharmacie Elombe');
  expect(await tracked()).toMatchObject({
    items_bought: 2,
    items: [{ treatment: null }, { bought: true, treatment: 'ACTIVE' }, { bought: false }],
  });
  const { phases } = await patient.call('prescription_activity', { p_prescription: stomach });
  expect(phases?.map(({ items }) => items?.map(({ name }) => name))).toEqual([
    ['Ciprofloxacine'],
    ['Métronidazole'],
  ]);
});

test('what is bought at the counter leaves its stock, and isn’t handed out again with an order', async () => {
  const [patient, counter] = await Promise.all([signedIn('patient'), signedIn('pharmacy')]);
  const p_org = seedId('organisation PHARMACY');
  const about = { p_prescription: infection, p_zone: null };
  const stockOf = async (p_q: string) =>
    (await counter.call('my_shop', { p_org, p_q, p_availability: null }))?.items?.[0]?.stock;
  const [dolokin = 0, amoxicillin] = [await stockOf('dolokin'), await stockOf('amoxilembe')];
  const { offers } = await patient.call('prescription_pharmacy_offers', about);
  const offered = offers?.find(({ org_id }) => org_id === p_org)?.items ?? [];
  const p_items = offered.slice(0, 2).map(({ item_id }) => item_id);
  const delivery = { p_delivery_mode: 'PICKUP', p_address: null, p_phone: null } as const;
  const create = (items: string[]) =>
    patient.call('create_pharmacy_order', { ...about, ...delivery, p_org, p_items: items });
  await create(p_items.slice(0, 1));
  await create(p_items);

  const { data } = await patient.rest
    .from('prescription_versions')
    .select('qr_token')
    .eq('prescription_id', infection)
    .single()
    .throwOnError();
  const p_lines = [{ item_id: p_items[0] ?? '' }];
  await counter.call('confirm_prescription_sale', { p_token: data.qr_token ?? '', p_org, p_lines });
  expect(await stockOf('dolokin')).toBe((dolokin ?? 0) - 30);
  const ordered = (await counter.call('pharmacy_orders_inbox', { p_org })) ?? [];
  const [order, fetched] = ordered.filter(({ patient_name }) => patient_name === 'Nsimba Makiese Grâce');
  expect(order).toMatchObject({ status: 'SUBMITTED', bought_elsewhere: ['Paracétamol'] });
  expect(fetched?.status).toBe('COMPLETED');

  for (const p_status of ['ACCEPTED', 'COMPLETED'] as const)
    await counter.call('pharmacy_order_update', { p_order: order?.id ?? '', p_status, p_note: null });
  expect(await stockOf('dolokin')).toBe((dolokin ?? 0) - 30);
  expect([amoxicillin, await stockOf('amoxilembe')]).toEqual([21, 0]);
});
