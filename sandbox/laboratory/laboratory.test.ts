import { afterAll, beforeAll, expect, test } from 'vitest';
import type { EnteredLabResult } from '../../contract/laboratory';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedLaboratoryId } from './seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const signIn = (account: string) => signedInDevice(sandbox, account);
type Device = Awaited<ReturnType<typeof signIn>>;

const p_org = seedLaboratoryId;
const imagingCentre = seedId('organisation Centre d’imagerie Nuru');

/** What stands on a request, as the operator's page lists it. */
async function codeOf(test: string): Promise<string> {
  const requests: { code: string; tests: string }[] = await (
    await fetch(`${sandbox.url}/operator/laboratory_requests`)
  ).json();
  return requests.find(({ tests }) => tests.includes(test))?.code ?? '';
}

const openWith = async (device: Device, test: string, org = p_org) =>
  device.call('lab_open_order', { p_token: await codeOf(test), p_org: org });

async function itemOf(device: Device, test: string, org = p_org): Promise<string> {
  const item = (await openWith(device, test, org))?.items?.find(({ test_name }) => test_name === test);
  if (!item) throw new Error(`The request for ${test} doesn't open`);
  return item.item_id;
}

const nothing: Omit<EnteredLabResult, 'p_item'> = {
  p_org,
  p_value_numeric: null,
  p_value_text: null,
  p_unit: null,
  p_reference_low: null,
  p_reference_high: null,
  p_critical_low: null,
  p_critical_high: null,
};
const potassium = { ...nothing, p_reference_low: 3.5, p_reference_high: 5.1, p_critical_high: 6.2 };

const preliminary = async (device: Device, item: string) =>
  (
    await device.rest
      .from('lab_results')
      .select('id, value_numeric, flag, version')
      .in('order_item_id', [item])
      .eq('status', 'PRELIMINARY')
      .throwOnError()
  ).data;

const resultsOf = async (device: Device, test: string) => {
  const { data } = await device.rest
    .from('lab_orders')
    .select(
      'patient_id, lab_order_items(test_name, lab_results(version, flag, is_critical, correction_reason))',
    )
    .throwOnError();
  return data.flatMap(({ lab_order_items }) => lab_order_items).find(({ test_name }) => test_name === test)
    ?.lab_results;
};

const itemsOfKind = async (device: Device, kind: string) =>
  (await device.call('professional_worklist')).filter((item) => item.kind === kind);

const newsOf = async (device: Device) =>
  ((await device.rest.from('notifications').select('title_key')).data ?? []).map(
    ({ title_key }) => title_key,
  );

/** How many results its figures say wait to be validated, and how many critical ones to be seen. */
async function waitingResults(device: Device): Promise<number[]> {
  const days = { p_from: '2027-01-01', p_to: '2027-01-01' };
  const { indicators } = await device.call('activity_report', { ...days, p_org });
  return ['l_to_validate', 'l_critical'].map((wanted) =>
    Number(indicators?.find(({ code }) => code === wanted)?.value),
  );
}

test('a result is seen once it is validated, and a critical one by whoever ordered it until it is corrected', async () => {
  const [patient, doctor, laboratory] = await Promise.all(['patient', 'doctor', 'laboratory'].map(signIn));
  if (!patient || !doctor || !laboratory) throw new Error('Nobody is signed in');
  const p_item = await itemOf(laboratory, 'Potassium');
  const [toValidate = 0, toBeSeen = 0] = await waitingResults(laboratory);
  await laboratory.call('record_lab_result', { ...potassium, p_item, p_value_numeric: 68 });
  const [mistyped] = await preliminary(laboratory, p_item);
  await laboratory.call('record_lab_result', { ...potassium, p_item, p_value_numeric: 6.8 });
  expect(await resultsOf(patient, 'Potassium')).toEqual([]);
  const entered = (await preliminary(laboratory, p_item)).find(({ version }) => version === 2);
  expect(entered).toMatchObject({ value_numeric: 6.8, flag: 'HIGH' });
  await expect(
    laboratory.call('validate_lab_result', { p_org, p_result: mistyped?.id ?? '' }),
  ).rejects.toThrow('ALREADY_DECIDED');

  const validation = { p_org, p_result: entered?.id ?? '' };
  await expect((await signIn('merveille')).call('validate_lab_result', validation)).rejects.toThrow(
    'FORBIDDEN',
  );
  await laboratory.call('validate_lab_result', validation);
  const told = (await newsOf(patient)).length;
  await laboratory.call('validate_lab_result', validation);
  expect(await newsOf(patient)).toHaveLength(told);
  expect(await resultsOf(patient, 'Potassium')).toMatchObject([
    { version: 2, flag: 'HIGH', is_critical: true },
  ]);
  expect(await itemsOfKind(doctor, 'CRITICAL_LAB_RESULT')).toMatchObject([
    { patient_label: 'Nsimba Makiese Grâce' },
  ]);
  expect(await waitingResults(laboratory)).toEqual([toValidate, toBeSeen + 1]);

  await laboratory.call('record_lab_result', { ...potassium, p_item, p_value_numeric: 4.2 });
  const corrected = (await preliminary(laboratory, p_item)).find(({ version }) => version === 3);
  await laboratory.call('validate_lab_result', { p_org, p_result: corrected?.id ?? '' });
  expect(await resultsOf(patient, 'Potassium')).toContainEqual({
    version: 3,
    flag: 'NORMAL',
    is_critical: false,
    correction_reason: 'Corrigé par le laboratoire',
  });
  expect(await itemsOfKind(doctor, 'CRITICAL_LAB_RESULT')).toEqual([]);
  // What was mistyped waits for nobody, and what was corrected needn't be seen.
  expect(await waitingResults(laboratory)).toEqual([toValidate, toBeSeen]);
});

test('a request opens in the first laboratory that reads it, and nowhere else', async () => {
  const [laboratory, radiologist] = [await signIn('laboratory'), await signIn('gloire')];
  const typed = (await codeOf('Sodium')).toLowerCase().replaceAll('-', ' ');
  expect(await laboratory.call('lab_open_order', { p_token: typed, p_org })).toMatchObject({
    available: true,
    patient_name: 'Nsimba Makiese Grâce',
    clinical_info: 'Crampes et fatigue sous diurétique',
  });
  for (const [asked, status] of [
    ['toxoplasmose', 'EXPIRED'],
    ['lipidique', 'CANCELLED'],
    ['pelvienne', 'IMAGING_ONLY'],
    ['abdominale', 'OTHER_LABORATORY'],
    ['nothing of the kind', 'NOT_FOUND'],
  ] as const) {
    expect(await openWith(laboratory, asked)).toMatchObject({ available: false, status, items: null });
  }
  await expect(openWith(laboratory, 'pelvienne', imagingCentre)).rejects.toThrow('FORBIDDEN');
  await expect(openWith(await signIn('nurse'), 'Sodium')).rejects.toThrow('FORBIDDEN');

  const p_item = await itemOf(radiologist, 'Échographie pelvienne', imagingCentre);
  const report = { ...nothing, p_item, p_org: imagingCentre };
  await expect(radiologist.call('record_lab_result', { ...report, p_value_numeric: 3 })).rejects.toThrow(
    'INVALID_TYPE',
  );
  await radiologist.call('record_lab_result', { ...report, p_value_text: 'Sans particularité' });
  expect(await preliminary(radiologist, p_item)).toHaveLength(1);
  expect(await preliminary(laboratory, p_item)).toEqual([]);
});

test.each([
  ['neither a value nor a text', { p_value_text: '  ' }, 'FIELDS_MISSING'],
  [
    'a reference that is upside down',
    { p_value_numeric: 1, p_reference_low: 5, p_reference_high: 3 },
    'VALUE_OUT',
  ],
  ['critical limits that are', { p_value_numeric: 1, p_critical_low: 5, p_critical_high: 3 }, 'VALUE_OUT'],
  ["another laboratory's name", { p_value_numeric: 1, p_org: imagingCentre }, 'FORBIDDEN'],
])('a result with %s is refused', async (_what, entered, code) => {
  const laboratory = await signIn('laboratory');
  const p_item = await itemOf(laboratory, 'Sodium');
  await expect(laboratory.call('record_lab_result', { ...nothing, p_item, ...entered })).rejects.toThrow(
    code,
  );
});

test('a rejected specimen waits for whoever ordered the tests until another one is there', async () => {
  const [laboratory, doctor] = [await signIn('merveille'), await signIn('doctor')];
  const order = await openWith(laboratory, 'Numération');
  const register = (specimen_type: string) =>
    laboratory.call('register_specimen', {
      p_order: order?.lab_order_id ?? '',
      p_org,
      p: { specimen_type, container: '', collected_by_me: true, collector_name: '' },
    });
  const [blood, smear] = [await register('Sang EDTA'), await register('Lame')];
  const find = (p_code = '') => laboratory.call('find_specimen', { p_code: p_code.toLowerCase(), p_org });
  expect(await find(blood?.code)).toMatchObject({ id: blood?.id, status: 'COLLECTED' });
  expect(await find('TV00000000')).toBeNull();

  const tube = { p_specimen: blood?.id ?? '', p_org };
  await laboratory.call('receive_specimen', tube);
  await laboratory.call('receive_specimen', tube);
  const rejection = { ...tube, p_reason: 'Coagulé', p_recollect: true };
  await expect(laboratory.call('reject_specimen', { ...rejection, p_reason: ' x ' })).rejects.toThrow(
    'REASON_REQUIRED',
  );
  await laboratory.call('reject_specimen', rejection);
  await laboratory.call('reject_specimen', rejection);
  await expect(laboratory.call('receive_specimen', tube)).rejects.toThrow('ALREADY_DECIDED');
  await laboratory.call('reject_specimen', { ...rejection, p_specimen: smear?.id ?? '', p_recollect: false });
  expect((await newsOf(doctor)).filter((key) => key === 'notifSpecimenRejected')).toHaveLength(2);
  const toRetake = () => itemsOfKind(doctor, 'SPECIMEN_REJECTED');
  expect(await toRetake()).toMatchObject([
    {
      patient_label: 'Kapinga Mbombo Astrid',
      detail: { description: 'Numération formule sanguine, Goutte épaisse\u00a0: Coagulé' },
    },
    {},
  ]);
  await register('sang edta');
  expect(await toRetake()).toMatchObject([{ item_id: smear?.id }]);
  const board = (p_status: 'RECOLLECT_REQUESTED' | 'COLLECTED') =>
    laboratory.call('lab_specimen_board', { p_org, p_status });
  expect(await board('RECOLLECT_REQUESTED')).toContainEqual(
    expect.objectContaining({ code: blood?.code, rejection_reason: 'Coagulé' }),
  );
  expect((await board('COLLECTED'))?.map(({ id }) => id)).not.toContain(blood?.id);
});

test('a critical result that nobody acknowledges reaches the care team, and one of them is enough', async () => {
  const [laboratory, doctor, colleague] = [
    await signIn('laboratory'),
    await signIn('doctor'),
    await signIn('sarah'),
  ];
  const p_item = await itemOf(laboratory, 'Hémoglobine glyquée');
  const waiting = await preliminary(laboratory, p_item);
  await laboratory.call('validate_lab_result', { p_org, p_result: waiting[0]?.id ?? '' });
  await laboratory.call('record_lab_result', {
    ...nothing,
    p_item,
    p_value_numeric: 19,
    p_critical_high: 15,
  });
  const [critical] = await preliminary(laboratory, p_item);
  const seen = { p_alert: critical?.id ?? '', p_note: null };
  await laboratory.call('validate_lab_result', { p_org, p_result: seen.p_alert });
  const worklists = async () =>
    Promise.all(
      [doctor, colleague].map(async (who) => (await itemsOfKind(who, 'CRITICAL_LAB_RESULT')).length),
    );
  expect(await worklists()).toEqual([1, 0]);
  await expect(colleague.call('acknowledge_critical_result', seen)).rejects.toThrow('FORBIDDEN');

  await decide(sandbox, 'move_clock', 'clock', { days: '0.03' });
  expect(await worklists()).toEqual([1, 0]);
  await decide(sandbox, 'move_clock', 'clock', { days: '0.05' });
  expect(await worklists()).toEqual([1, 1]);
  expect(await newsOf(colleague)).toContain('notifLabCriticalEscalation');
  expect((await newsOf(doctor)).filter((key) => key === 'notifLabCriticalUnacknowledged')).toHaveLength(3);
  expect(await colleague.call('my_alert_center')).toContainEqual(
    expect.objectContaining({ id: seen.p_alert, kind: 'CRITICAL_RESULT', escalation_level: 1 }),
  );
  await colleague.call('acknowledge_critical_result', seen);
  expect(await worklists()).toEqual([0, 0]);
  await decide(sandbox, 'move_clock', 'clock', { days: '0' });
});

test('a control is listed for 60 days with who has made it', async () => {
  const laboratory = await signIn('merveille');
  const controls = async () => (await laboratory.call('lab_qc_list', { p_org, p_days: 60 })) ?? [];
  const before = (await controls()).length;
  const texts = {
    equipment: ' Automate ',
    test_name: 'Glucose',
    control_level: '',
    control_lot: '',
    unit: '',
  };
  const values = { expected_value: '5,5', measured_value: '', anomaly: '', corrective_action: '' };
  await laboratory.call('add_qc_record', { p_org, p: { ...texts, ...values, result: 'FAIL' } });
  expect(await controls()).toHaveLength(before + 1);
  expect((await controls())[0]).toMatchObject({
    equipment: 'Automate',
    expected_value: '5,5',
    measured_value: null,
    author: 'Kabongo Mulumba Merveille',
  });
});

test('nobody finds the results of others, not even of her patients', async () => {
  const patientsOf = async (account: string) => {
    const { data } = await (await signIn(account)).rest
      .from('lab_orders')
      .select('patient_id')
      .throwOnError();
    return new Set(data.map(({ patient_id }) => patient_id));
  };
  expect(await patientsOf('patient')).toEqual(new Set([seedId('patient PATIENT'), seedId('patient Nathan')]));
  expect(await patientsOf('nurse')).toEqual(new Set([seedId('patient NURSE')]));
  expect(await patientsOf('doctor')).toEqual(new Set());
  const { data } = await (await signIn('doctor')).rest.from('lab_results').select('id').throwOnError();
  expect(data).toEqual([]);
});

test('a critical value of nothing at all is told as 0', async () => {
  const [laboratory, doctor] = [await signIn('laboratory'), await signIn('doctor')];
  const p_item = await itemOf(laboratory, 'Sodium');
  const counted = { ...nothing, p_item, p_value_numeric: 0, p_unit: 'G/L', p_critical_low: 0.5 };
  await laboratory.call('record_lab_result', counted);
  const [entered] = await preliminary(laboratory, p_item);
  await laboratory.call('validate_lab_result', { p_org, p_result: entered?.id ?? '' });
  const alerts = (await doctor.call('my_alert_center')) ?? [];
  expect(alerts.find(({ id }) => id === entered?.id)?.why).toBe('Sodium : 0 G/L');
});
