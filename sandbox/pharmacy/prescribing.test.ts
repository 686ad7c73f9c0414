import { afterAll, beforeAll, expect, test } from 'vitest';
import type { WrittenItem } from '../../contract/pharmacy/prescribing';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedHospitalId, seedWardId, wardPatientId } from '../workspace/ward_seeds';
import { medicineId } from './medicine_id';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const signIn = (account: string) => signedInDevice(sandbox, account);

const p_patient = seedId('patient PATIENT');

const item = (product: string | null, changes: Partial<WrittenItem> = {}): WrittenItem => ({
  ...(product ? { catalog_id: medicineId(product) } : { off_catalog_reason: 'Préparation' }),
  require_catalog: true,
  medication_name: 'Paracétamol (Dolokin)',
  strength: '500 mg',
  form: 'Comprimé',
  dose_text: '1 comprimé',
  frequency_text: '2 fois par jour (08:00, 20:00)',
  times_per_day: 2,
  dose_times: ['08:00', '20:00'],
  quantity: 10,
  quantity_unit: 'comprimés',
  ...changes,
});

test('the registry is found by brand, ingredient, strength and form, in any order and without accents', async () => {
  const doctor = await signIn('sarah');
  const search = async (p_q: string, p_only_valid = false) => {
    const rest = { p_form: null, p_kind: null, p_class: null, p_limit: 40, p_offset: 0 };
    const { items, total, hint } =
      (await doctor.call('medicine_search', { ...rest, p_q, p_only_valid })) ?? {};
    return { names: items?.map(({ brand_name, dci }) => brand_name ?? dci), total, hint };
  };
  expect((await search('comprime 500 paraceta')).names).toEqual(['Dolokin', 'Paracétamol']);
  expect((await search('dolokin fort')).total).toBe(1);
  expect((await search('dolokin fort', true)).total).toBe(0);
  expect((await search('xyz')).hint).toContain('Aucun produit');
});

test('the checks tell the gravest first, and stop what nobody may prescribe', async () => {
  const doctor = await signIn('sarah');
  const check = async (...p_items: WrittenItem[]) =>
    (await doctor.call('prescription_checks', { p_patient, p_items }))?.checks?.map(
      ({ line, code, level, detail }) => [line, code, level, detail].join(' '),
    );
  expect(await check(item('AMLO-10-CP', { medication_name: 'Ibuprofène' }))).toEqual([
    '1 SAME_ACTIVE_INGREDIENT ALERT Amlodipine, traitement en cours',
  ]);
  expect(await check(item('IBU-400-CP', { medication_name: 'Ibuprofène' }))).toEqual([]);
  expect(await check(item(null, { medication_name: 'paracetamol' }))).toEqual([
    '1 SAME_ACTIVE_INGREDIENT ALERT paracetamol, traitement en cours',
    '1 OFF_CATALOG INFO ',
  ]);
  // A brand's name says the same as that of its ingredient.
  expect(await check(item(null, { medication_name: 'Dolokin' }))).toEqual([
    '1 SAME_ACTIVE_INGREDIENT ALERT Dolokin, traitement en cours',
    '1 OFF_CATALOG INFO ',
  ]);
  expect(await check(item(null, { medication_name: 'Clavulembe 1 g' }))).toContain(
    '1 KNOWN_ALLERGY ALERT Pénicilline',
  );
  expect(
    await check(
      item(null, { medication_name: 'Sirop de plantes' }),
      item('AMOX-500-GEL', { medication_name: 'Amoxicilline', form: 'Gélule' }),
      item('PARA-500-CP'),
      item('PARA-500-GEN', { quantity: 0 }),
      item('CO-KARITE', { medication_name: 'Beurre de karité', form: 'Crème' }),
    ),
  ).toEqual([
    '4 MISSING_CLINICAL_FIELDS ERROR ',
    '5 NOT_A_MEDICINE ERROR COSMETIC',
    '2 KNOWN_ALLERGY ALERT Pénicilline',
    '3 SAME_ACTIVE_INGREDIENT ALERT Paracétamol, traitement en cours',
    '4 SAME_ACTIVE_INGREDIENT ALERT Paracétamol',
    '4 SAME_ACTIVE_INGREDIENT ALERT Paracétamol, traitement en cours',
    '1 OFF_CATALOG INFO ',
  ]);

  const refusals: [WrittenItem[], string][] = [
    [[item('PARA-500-CP'), item('PARA-500-CP')], 'DUPLICATE_ITEM'],
    [[item('PARA-500-CP', { form: 'Sirop' })], 'ROUTE_FORM_MISMATCH'],
    [[item(null, { off_catalog_reason: ' ' })], 'OFF_CATALOG_REASON_REQUIRED'],
    [[item('DOXO-50-INJ', { form: 'Poudre pour injection' })], 'PRESCRIBER_SCOPE_EXCEEDED'],
    [[item('gone')], 'CATALOG_ITEM_NOT_FOUND'],
  ];
  for (const [items, code] of refusals) await expect(check(...items)).rejects.toThrow(code);

  await decide(sandbox, 'set_prescription_checks', 'never answer');
  const silence = new Promise((resolve) => setTimeout(resolve, 300, 'silence'));
  expect(await Promise.race([check(item('PARA-500-CP')), silence])).toBe('silence');

  const nurse = await signIn('nurse');
  await expect(
    nurse.call('create_prescription', { p_patient, p_items: [item('PARA-500-CP')], p_valid_days: 30 }),
  ).rejects.toThrow('PRESCRIBER_NOT_AUTHORIZED');
});

test('a prescription reaches the patient once it is signed, as it was written, and nobody else', async () => {
  const [doctor, patient] = [await signIn('sarah'), await signIn('patient')];
  const written = 'Amlodipine (Amlomotema)';
  const p_items = [item('AMLO-10-CP', { medication_name: written })];
  const { version_id } = await doctor.call('create_prescription', { p_patient, p_items, p_valid_days: 30 });
  const seenBy = async ({ rest }: typeof patient) =>
    (
      await rest
        .from('prescription_versions')
        .select('id, status, qr_token, prescription_items(medication_name)')
        .eq('id', version_id)
        .throwOnError()
    ).data;
  const sign = async (phone = doctor) =>
    (await phone.request(`/prescriptions/versions/${version_id}/sign`, {})).status;

  await decide(sandbox, 'set_prescription_signature', 'no service');
  expect(await sign()).toBe(503);
  expect(await seenBy(patient)).toEqual([]);
  await decide(sandbox, 'set_prescription_signature', 'valid');
  expect(await sign(patient)).toBe(403);
  expect(await sign()).toBe(200);
  const [version] = await seenBy(patient);
  expect(version).toMatchObject({ status: 'SIGNED', prescription_items: [{ medication_name: written }] });

  expect(await sign()).toBe(200);
  expect(await seenBy(patient)).toEqual([version]);
  expect(await seenBy(doctor)).toEqual([]);
});

test('what is prescribed in a hospital the nurses give, and only at home is it hers to take', async () => {
  const [doctor, nurse, inpatient] = [
    await signIn('florence'),
    await signIn('nurse'),
    await signIn('therese'),
  ];
  const p_department = seedWardId;
  const taken = { p_transfer: seedId('transfer Thérèse'), p_accept: true, p_department, p_note: null };
  await doctor.call('decide_transfer', taken);
  const p_patient = wardPatientId('Thérèse');
  const stay = (await doctor.call('department_board', { p_department })).find(
    ({ patient_id }) => patient_id === p_patient,
  );
  const p_admission = stay?.admission_id ?? '';
  for (const phone of [doctor, nurse]) await phone.call('join_admission_care', { p_admission });
  const doses = async () => (await nurse.call('patient_dose_schedule', { p_patient, p_hours: 12 })) ?? [];
  const given = async () => (await doses()).map(({ medication }) => medication);
  const toTake = async () => {
    const { data } = await inpatient.rest.from('medication_doses').select('plan_id, status').throwOnError();
    return new Set(data.filter(({ status }) => status === 'SCHEDULED').map(({ plan_id }) => plan_id)).size;
  };
  // In Kinshasa, an hour ahead of UTC.
  const inAnHour = new Date(Date.now() + 2 * 3_600_000).toISOString().slice(11, 16);
  const p_items = [
    item('PARA-500-CP'),
    item('AMOX-500-GEL', { medication_name: 'Amoxicilline', form: 'Gélule' }),
    item(null, { medication_name: 'Vitamine K', times_per_day: 1, dose_times: [inAnHour], duration_days: 1 }),
  ];
  const { version_id } = await doctor.call('create_prescription', { p_patient, p_items, p_valid_days: 30 });
  expect(await given()).toEqual([]);
  await doctor.request(`/prescriptions/versions/${version_id}/sign`, {});
  expect(await given()).toHaveLength(3);
  const [tracked] = (await inpatient.call('my_prescriptions_status')) ?? [];
  const [toBuy, bought] = tracked?.items ?? [];
  const { data } = await inpatient.rest.from('prescription_versions').select('qr_token').throwOnError();
  // Her daughter brings it to the ward.
  const pharmacy = await signIn('pharmacy');
  const [p_org, p_token] = [seedId('organisation PHARMACY'), data[0]?.qr_token ?? ''];
  const p_lines = [{ item_id: bought?.item_id ?? '' }];
  await pharmacy.call('confirm_prescription_sale', { p_org, p_token, p_lines });
  expect(await given()).toHaveLength(3);
  expect(await toTake()).toBe(0);

  const last = (await doses()).find(({ medication }) => medication === 'Vitamine K');
  const p_at = new Date().toISOString();
  await nurse.call('administer_dose', { p_dose: last?.dose_id ?? '', p_given: true, p_at, p_reason: null });

  const leaving = { p_admission, p_status: 'DISCHARGED', p_note: 'Guérie' } as const;
  await doctor.call('discharge_patient', leaving);
  expect(await toTake()).toBe(1);
  expect((await inpatient.call('my_prescriptions_status'))?.[0]?.items).toMatchObject([
    { bought: false, treatment: null },
    { bought: true, treatment: 'ACTIVE' },
    { bought: true, treatment: 'COMPLETED' },
  ]);
  // What the hospital has given to the end she isn't sold a second time.
  const opened = await pharmacy.call('pharmacy_open_prescription', { p_org, p_token });
  expect(opened?.items?.map(({ remaining }) => remaining !== 0)).toEqual([true, false, false]);
  const p_item = toBuy?.item_id ?? '';
  await inpatient.call('create_plan_from_prescription', { p_item, p_reminder_times: ['08:00', '20:00'] });
  expect(await toTake()).toBe(2);
});

test('who buys a medicine again before it has run out takes it afterwards, not twice a time', async () => {
  const [doctor, patient] = [await signIn('doctor'), await signIn('patient')];
  const name = 'Metformine';
  const p_items = [item('METF-500-CP', { medication_name: name, duration_days: 1 })];
  for (const p_reminder_times of [
    ['07:30', '19:30'],
    ['08:00', '20:00'],
  ]) {
    const { version_id } = await doctor.call('create_prescription', { p_patient, p_items, p_valid_days: 30 });
    await doctor.request(`/prescriptions/versions/${version_id}/sign`, {});
    const { data } = await patient.rest
      .from('prescription_versions')
      .select('prescription_items(id)')
      .eq('id', version_id)
      .single()
      .throwOnError();
    const p_item = data.prescription_items[0]?.id ?? '';
    await patient.call('create_plan_from_prescription', { p_item, p_reminder_times });
  }
  const { data: plans } = await patient.rest
    .from('medication_plans')
    .select('id')
    .eq('medication_name', name)
    .order('created_at')
    .throwOnError();
  const [first, again] = plans.map(({ id }) => id);
  const doses = await patient.rest
    .from('medication_doses')
    .select('plan_id, scheduled_at')
    .in('plan_id', [first ?? '', again ?? ''])
    .order('scheduled_at')
    .throwOnError();
  expect(doses.data.map(({ plan_id }) => plan_id)).toEqual([first, first, again, again]);
  const at = doses.data.map(({ scheduled_at }) => Date.parse(scheduled_at) / 3_600_000);
  expect((at[2] ?? 0) - (at[1] ?? 0)).toBeGreaterThan(6);
});

test('at the bed of somebody whom nobody has identified no day of birth is told', async () => {
  const [manager, doctor] = [await signIn('pascaline'), await signIn('florence')];
  const p_transfer = seedId('planned Ilunga Kabwe Fidèle');
  const arrived = { p_org: seedHospitalId, p_id: p_transfer } as const;
  await manager.call('save_planned_admission', {
    ...arrived,
    p: { status: 'ADMITTED', status_reason: null },
  });
  const p_department = seedWardId;
  await doctor.call('decide_transfer', { p_transfer, p_accept: true, p_department, p_note: null });
  const row = (await doctor.call('department_board', { p_department })).find(({ label }) =>
    label.includes('Fidèle'),
  );
  const p_patient = row?.patient_id ?? '';
  await doctor.call('join_admission_care', { p_admission: row?.admission_id ?? '' });
  const p_items = [item('PARA-500-CP')];
  const { version_id } = await doctor.call('create_prescription', { p_patient, p_items, p_valid_days: 30 });
  await doctor.request(`/prescriptions/versions/${version_id}/sign`, {});
  const [dose] = (await doctor.call('patient_dose_schedule', { p_patient, p_hours: 24 })) ?? [];
  const check = await doctor.call('dose_safety_check', { p_dose: dose?.dose_id ?? '' });
  expect(check?.patient).toEqual({ name: 'Ilunga Kabwe Fidèle', birth_date: null });
});

test('a pharmacy that asks for another medicine is answered by the one that is signed, and the old line goes', async () => {
  const [doctor, patient] = [await signIn('sarah'), await signIn('patient')];
  await decide(sandbox, 'ask_for_substitute', 'Hydrochlorothiazide', { proposed: 'Furosémide' });
  const newsOf = async () => (await patient.rest.from('notifications').select('title_key')).data;
  expect(await newsOf()).toContainEqual({ title_key: 'notifSubstitutionRequested' });
  const asked = async () =>
    (await doctor.call('professional_worklist')).find(({ kind }) => kind === 'SUBSTITUTION_REQUEST')?.detail;
  const sign = async (...p_items: WrittenItem[]) => {
    const written = { p_patient, p_items, p_valid_days: 30 };
    const { version_id } = await doctor.call('create_prescription', written);
    await doctor.request(`/prescriptions/versions/${version_id}/sign`, {});
  };
  const linesBeside = async (name: string) => {
    const { data } = await patient.rest
      .from('prescription_versions')
      .select('prescription_items(medication_name)')
      .throwOnError();
    const lines = data.map(({ prescription_items }) =>
      prescription_items.map(({ medication_name }) => medication_name),
    );
    return lines.find((names) => names.includes(name));
  };
  await sign(item('PARA-500-CP'));
  expect(await asked()).toEqual({ medication: 'Hydrochlorothiazide', proposed: 'Furosémide' });
  expect(await linesBeside('Amlodipine')).toHaveLength(2);
  await sign(item('FURO-40-CP', { medication_name: 'Furosémide' }));
  expect(await asked()).toBeUndefined();
  expect(await linesBeside('Amlodipine')).toEqual(['Amlodipine']);
  expect(await newsOf()).toContainEqual({ title_key: 'notifSubstitutionAnswered' });
});

test('a prescription that is cancelled stops the treatment that was begun from it', async () => {
  const patient = await signIn('patient');
  const { data: versions } = await patient.rest
    .from('prescription_versions')
    .select('prescription_id, prescription_items(id, medication_name)')
    .throwOnError();
  const stomach = versions.find(({ prescription_items }) =>
    prescription_items.some(({ medication_name }) => medication_name === 'Métronidazole'),
  );
  const p_item = stomach?.prescription_items[0]?.id ?? '';
  await patient.call('create_plan_from_prescription', { p_item, p_reminder_times: ['08:00'] });
  await decide(sandbox, 'revoke_prescription', stomach?.prescription_id ?? '');
  const { data: plans } = await patient.rest.from('medication_plans').select('status').throwOnError();
  expect(plans).toContainEqual({ status: 'STOPPED' });
  const { data: news } = await patient.rest.from('notifications').select('title_key');
  expect(news).toContainEqual({ title_key: 'notifTreatmentStopped' });
});

test('a medicine that somebody misses is found once it is accepted, and a delivered lot is in stock', async () => {
  const [doctor, pharmacy] = [await signIn('sarah'), await signIn('pharmacy')];
  const product = { dci: 'Loratadine', strength: '5 mg', form: 'Sirop', presentation: '', manufacturer: '' };
  const p = { ...product, brand_name: 'Loramwana', rdc_amm_number: '' };
  await doctor.call('medicine_request_add', { p, p_sources: 'Notice', p_org: null });
  const search = { p_form: null, p_kind: null, p_class: null, p_only_valid: false, p_limit: 40, p_offset: 0 };
  const find = async () => (await doctor.call('medicine_search', { ...search, p_q: 'loramwana' }))?.items;
  expect(await find()).toEqual([]);
  await decide(sandbox, 'accept_medicine', 'Loramwana');
  expect(await find()).toMatchObject([{ brand_name: 'Loramwana', strength: '5 mg' }]);
  const { data: news } = await doctor.rest.from('notifications').select('title_key');
  expect(news).toContainEqual({ title_key: 'notifMedicineRequestAccepted' });

  const shop = { p_org: seedId('organisation PHARMACY'), p_q: 'dolokin', p_availability: null };
  const stock = async () => (await pharmacy.call('my_shop', shop))?.items?.[0]?.stock ?? 0;
  const before = await stock();
  await decide(sandbox, 'deliver_lot', 'Dolokin', { quantity: '40' });
  expect(await stock()).toBe(before + 40);
});
