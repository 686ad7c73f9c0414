import { afterAll, beforeAll, expect, test } from 'vitest';
import type { EnteredLabResult } from '../../contract/laboratory';
import { requestNamedIn } from '../../src/features/workspace/tasks/clinical_alerts';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedWardId, wardDoctorId, wardPatientId } from '../workspace/ward_seeds';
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
  const technician = await signIn('merveille');
  await technician.call('record_lab_result', { ...potassium, p_item, p_value_numeric: 6.8 });
  expect(await resultsOf(patient, 'Potassium')).toEqual([]);
  const alerts = async (device: Device) => (await device.call('my_alert_center')) ?? [];
  // Until somebody who may has validated it, nobody else can know.
  const why = `Potassium : 6,8, à valider (demande ${await codeOf('Potassium')})`;
  expect(await alerts(laboratory)).toEqual([
    expect.objectContaining({ patient: 'Nsimba Makiese Grâce', patient_id: null, why }),
  ]);
  // By its code the laboratory's page opens the request.
  expect((await alerts(laboratory)).map(requestNamedIn)).toEqual([await codeOf('Potassium')]);
  expect(await newsOf(laboratory)).toContain('notifClinicalAlert');
  expect((await alerts(technician)).map((alert) => alert.why)).not.toContain(why);
  const entered = (await preliminary(laboratory, p_item)).find(({ version }) => version === 2);
  expect(entered).toMatchObject({ value_numeric: 6.8, flag: 'HIGH' });
  await expect(
    laboratory.call('validate_lab_result', { p_org, p_result: mistyped?.id ?? '' }),
  ).rejects.toThrow('ALREADY_DECIDED');

  const validation = { p_org, p_result: entered?.id ?? '' };
  await expect(technician.call('validate_lab_result', validation)).rejects.toThrow('FORBIDDEN');
  await laboratory.call('validate_lab_result', validation);
  expect(await alerts(laboratory)).toEqual([]);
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

  await laboratory.call('record_lab_result', { ...potassium, p_item, p_value_numeric: 3.5 });
  const corrected = (await preliminary(laboratory, p_item)).find(({ version }) => version === 3);
  await laboratory.call('validate_lab_result', { p_org, p_result: corrected?.id ?? '' });
  expect(await resultsOf(patient, 'Potassium')).toContainEqual({
    version: 3,
    flag: 'NORMAL',
    is_critical: false,
    correction_reason: 'Corrigé par le laboratoire',
  });
  // She may be treating a value that was never there.
  const [correction] = await itemsOfKind(doctor, 'CRITICAL_LAB_RESULT');
  expect(correction?.detail).toEqual({ description: 'Potassium : 3,5 (corrigé, avant : 6,8)' });
  expect(await newsOf(doctor)).toContain('notifLabResultCorrected');
  await doctor.call('acknowledge_critical_result', { p_alert: correction?.item_id ?? '', p_note: null });
  expect(await itemsOfKind(doctor, 'CRITICAL_LAB_RESULT')).toEqual([]);
  const read = { p_purpose: 'Suivi', p_before: null, p_before_id: null, p_limit: 30 };
  const record = await doctor.call('read_patient_timeline', {
    p_patient: seedId('patient PATIENT'),
    ...read,
  });
  expect(record.filter(({ label }) => label?.startsWith('Potassium'))).toMatchObject([
    { entry_type: 'DOCUMENT', label: 'Potassium : 3,5', status: 'ACTIVE' },
    { entry_type: 'DOCUMENT', label: 'Potassium : 6,8 (critique)', status: 'SUPERSEDED' },
  ]);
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

test('a rejected specimen is told to whom it concerns until another one has come in its place', async () => {
  const [laboratory, doctor, patient] = [
    await signIn('merveille'),
    await signIn('doctor'),
    await signIn('patient'),
  ];
  const order = await openWith(laboratory, 'Potassium');
  const register = (specimen_type: string) =>
    laboratory.call('register_specimen', {
      p_order: order?.lab_order_id ?? '',
      p_org,
      p: { specimen_type, container: '', collected_by_me: true, collector_name: '' },
    });
  const [blood, smear, again] = [
    await register('Sang EDTA'),
    await register('Lame'),
    await register('Sang EDTA'),
  ];
  const find = (p_code = '') => laboratory.call('find_specimen', { p_code: p_code.toLowerCase(), p_org });
  expect(await find(blood?.code)).toMatchObject({ id: blood?.id, status: 'COLLECTED' });
  expect(await find('TV00000000')).toBeNull();
  // Parted from its request, a tube still leads to it.
  expect(await laboratory.call('lab_open_order', { p_token: blood?.code ?? '', p_org })).toEqual(order);

  const told = async () =>
    Promise.all(
      [doctor, patient].map(
        async (device) => (await newsOf(device)).filter((key) => key === 'notifSpecimenRejected').length,
      ),
    );
  const toRetake = async () =>
    (await doctor.call('professional_worklist'))
      .filter(({ kind }) => kind.startsWith('SPECIMEN'))
      .map(({ kind, detail }) => `${kind} ${detail?.description}`);
  const tube = { p_specimen: blood?.id ?? '', p_org };
  await laboratory.call('receive_specimen', tube);
  await laboratory.call('receive_specimen', tube);
  const twice = { p_specimen: again?.id ?? '', p_org, p_reason: 'Envoyé deux fois', p_recollect: false };
  await laboratory.call('reject_specimen', twice);
  expect([await told(), await toRetake()]).toEqual([[0, 0], []]);

  const rejection = { ...tube, p_reason: 'Coagulé', p_recollect: true };
  await expect(laboratory.call('reject_specimen', { ...rejection, p_reason: ' x ' })).rejects.toThrow(
    'REASON_REQUIRED',
  );
  await laboratory.call('reject_specimen', rejection);
  await laboratory.call('reject_specimen', rejection);
  await expect(laboratory.call('receive_specimen', tube)).rejects.toThrow('ALREADY_DECIDED');
  expect(await told()).toEqual([1, 1]);
  const unnamed = { p_specimen: smear?.id ?? '', p_org, p_reason: 'Lame sans nom', p_recollect: false };
  await laboratory.call('reject_specimen', unnamed);
  expect(await told()).toEqual([2, 1]);
  expect((await toRetake()).sort()).toEqual([
    'SPECIMEN_RECOLLECT Potassium, Sodium\u00a0: Coagulé — un résultat déjà reçu peut en venir',
    'SPECIMEN_REJECTED Potassium, Sodium\u00a0: Lame sans nom',
  ]);
  const taken = await register('sang edta');
  await laboratory.call('receive_specimen', { p_specimen: taken?.id ?? '', p_org });
  expect(await toRetake()).toEqual([]);
  const board = (p_status: 'RECOLLECT_REQUESTED' | 'COLLECTED') =>
    laboratory.call('lab_specimen_board', { p_org, p_status });
  expect(await board('RECOLLECT_REQUESTED')).toContainEqual(
    expect.objectContaining({ code: blood?.code, rejection_reason: 'Coagulé' }),
  );
  expect((await board('COLLECTED'))?.map(({ id }) => id)).not.toContain(blood?.id);
});

test('of a tube that was somebody else’s, each result stays in doubt until it is corrected', async () => {
  const [laboratory, doctor] = [await signIn('laboratory'), await signIn('doctor')];
  await decide(sandbox, 'order_lab_tests', 'Grâce', { tests: 'Urée, Créatinine' });
  const enter = async (test: string, p_value_numeric: number) => {
    const p_item = await itemOf(laboratory, test);
    await laboratory.call('record_lab_result', { ...nothing, p_item, p_value_numeric });
    const [entered] = await preliminary(laboratory, p_item);
    await laboratory.call('validate_lab_result', { p_org, p_result: entered?.id ?? '' });
  };
  const p_order = (await openWith(laboratory, 'Urée'))?.lab_order_id ?? '';
  const p = { specimen_type: 'Sang', container: '', collected_by_me: true, collector_name: '' };
  const tube = await laboratory.call('register_specimen', { p_order, p_org, p });
  const p_specimen = tube?.id ?? '';
  await laboratory.call('receive_specimen', { p_specimen, p_org });
  await enter('Urée', 5);
  await enter('Créatinine', 9);
  const p_reason = 'Sang d’un autre patient';
  await laboratory.call('reject_specimen', { p_specimen, p_org, p_reason, p_recollect: false });
  const doubts = async () => (await itemsOfKind(doctor, 'SPECIMEN_REJECTED')).length;
  const before = await doubts();
  await enter('Urée', 6);
  expect(await doubts()).toBe(before);
  await enter('Créatinine', 10);
  expect(await doubts()).toBe(before - 1);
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
  // Who has acted on it hears of its correction, as does who ordered the test.
  await laboratory.call('record_lab_result', { ...nothing, p_item, p_value_numeric: 9, p_critical_high: 15 });
  const [corrected] = await preliminary(laboratory, p_item);
  await laboratory.call('validate_lab_result', { p_org, p_result: corrected?.id ?? '' });
  expect(await worklists()).toEqual([1, 1]);
  expect((await colleague.call('my_alert_center'))?.[0]?.why).toMatch(/ : 9 \(corrigé, avant : 19\)$/);
  await decide(sandbox, 'move_clock', 'clock', { days: '0' });
});

test('whoever looks after an inpatient hears of a critical result at once, and what each has done is handed over', async () => {
  const [laboratory, doctor, nurse] = [
    await signIn('laboratory'),
    await signIn('florence'),
    await signIn('nurse'),
  ];
  const p_patient = wardPatientId('Albertine');
  const board = await nurse.call('department_board', { p_department: seedWardId });
  const p_admission = board.find(({ patient_id }) => patient_id === p_patient)?.admission_id ?? '';
  await nurse.call('join_admission_care', { p_admission });
  await decide(sandbox, 'order_lab_tests', 'Albertine', { tests: 'Kaliémie de contrôle' });
  const p_item = await itemOf(laboratory, 'Kaliémie de contrôle');
  await laboratory.call('record_lab_result', { ...potassium, p_item, p_value_numeric: 7.1 });
  const [entered] = await preliminary(laboratory, p_item);
  const p_alert = entered?.id ?? '';
  await laboratory.call('validate_lab_result', { p_org, p_result: p_alert });

  expect(await newsOf(nurse)).toContain('notifLabCriticalUnacknowledged');
  expect(await newsOf(await signIn('clarisse'))).not.toContain('notifLabCriticalUnacknowledged');
  await nurse.call('acknowledge_critical_result', { p_alert, p_note: 'Calcium donné ?' });
  for (const p_note of [' Calcium donné ', 'Calcium donné', '']) {
    await doctor.call('acknowledge_critical_result', { p_alert, p_note });
  }
  const { incidents } = await nurse.call('handoff_prefill', { p_patient, p_hours: 8 });
  expect(incidents?.find((line) => line.includes('Kaliémie'))).toMatch(
    /vu par Ngalula Mbuyi Béatrice : Calcium donné \? ; [^;]* Florence : Calcium donné$/,
  );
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

test('whoever ordered a test hears of its result also when nothing is wrong', async () => {
  const [doctor, laboratory] = [await signIn('doctor'), await signIn('laboratory')];
  await decide(sandbox, 'order_lab_tests', 'Nsimba Makiese', { tests: 'Ferritine, Folates, Biopsie' });
  const answer = async (test: string) => {
    const p_item = await itemOf(laboratory, test);
    await laboratory.call('record_lab_result', { ...nothing, p_item, p_value_text: 'Vu' });
    const [entered] = await preliminary(laboratory, p_item);
    await laboratory.call('validate_lab_result', { p_org, p_result: entered?.id ?? '' });
    return (await newsOf(doctor)).filter((key) => key === 'notifLabResultAvailable').length;
  };
  expect([await answer('Ferritine'), await answer('Folates')], 'what comes together is told once').toEqual([
    1, 1,
  ]);
  await decide(sandbox, 'move_clock', 'days', { days: '4' });
  expect(await answer('Biopsie')).toBe(2);
});

test('a dangerous result that comes after the patient has gone home opens her record to whoever ordered it, until she has seen it', async () => {
  const [laboratory, doctor, patient] = [
    await signIn('laboratory'),
    await signIn('florence'),
    await signIn('therese'),
  ];
  const p_patient = wardPatientId('Thérèse');
  const taken = { p_transfer: seedId('transfer Thérèse'), p_department: seedWardId, p_note: null };
  await doctor.call('decide_transfer', { ...taken, p_accept: true });
  await patient.call('end_professional_access', { p_patient: null, p_member: seedDoctorId('Félicien') });
  await decide(sandbox, 'order_lab_tests', 'Thérèse', { tests: 'Kaliémie, Natrémie, Lactates' });
  const stay = (await doctor.call('department_board', { p_department: seedWardId })).find(
    ({ patient_id }) => patient_id === p_patient,
  );
  const leaving = { p_admission: stay?.admission_id ?? '', p_note: 'Guérie' };
  await doctor.call('discharge_patient', { ...leaving, p_status: 'DISCHARGED' });

  const answer = async (test: string, p_value_numeric: number) => {
    const p_item = await itemOf(laboratory, test);
    await laboratory.call('record_lab_result', { ...potassium, p_item, p_value_numeric });
    const [entered] = await preliminary(laboratory, p_item);
    await laboratory.call('validate_lab_result', { p_org, p_result: entered?.id ?? '' });
  };
  const page = { p_purpose: 'Suivi', p_before: null, p_before_id: null, p_limit: 30 };
  const read = () => doctor.call('read_patient_timeline', { p_patient, ...page });
  const write = () => doctor.call('open_care_conversation', { p_patient, p_subject: 'Résultat' });
  const isWaiting = async () =>
    (await itemsOfKind(doctor, 'CRITICAL_LAB_RESULT')).map((row) => row.patient_id);
  await answer('Natrémie', 4);
  expect(await isWaiting()).not.toContain(p_patient);
  await expect(read()).rejects.toThrow('FORBIDDEN');
  await expect(write()).rejects.toThrow('FORBIDDEN');

  await answer('Kaliémie', 6.9);
  expect(await newsOf(doctor)).toContain('notifLabCriticalUnacknowledged');
  expect((await read()).map(({ label }) => label)).toContain('Kaliémie : 6,9 (critique)');
  expect(await patient.call('my_privacy_history', { p_patient: null, p_limit: 9 })).toContainEqual(
    expect.objectContaining({ action: 'PRIVACY_CONSENT_GRANTED', who: 'Tuvela' }),
  );
  const [waiting] = (await itemsOfKind(doctor, 'CRITICAL_LAB_RESULT')).filter(
    ({ patient_id }) => patient_id === p_patient,
  );
  await doctor.call('acknowledge_critical_result', { p_alert: waiting?.item_id ?? '', p_note: null });
  await expect(read()).rejects.toThrow('FORBIDDEN');

  // Only now she is asked whether she wants to write, and the answer has to reach her.
  const p_conv = await write();
  const send = (device: Device, p_body: string) =>
    device.call('send_message', { p_conv, p_body, p_client_message_id: crypto.randomUUID() });
  await send(doctor, 'Revenez à l’hôpital tout de suite.');
  await send(patient, 'J’arrive.');
  expect(await doctor.call('read_conversation', { p_conv, ...page })).toHaveLength(2);
  await decide(sandbox, 'move_clock', 'clock', { days: '6' });
  await doctor.call('professional_worklist');
  await expect(write()).rejects.toThrow('FORBIDDEN');
  await expect(send(doctor, 'Et ce matin ?')).rejects.toThrow('FORBIDDEN');

  await answer('Lactates', 7);
  await read();
  await patient.call('end_professional_access', { p_patient: null, p_member: wardDoctorId });
  expect(await isWaiting()).toContain(p_patient);
  await expect(read(), 'she has shut her out herself').rejects.toThrow('FORBIDDEN');
  await decide(sandbox, 'move_clock', 'clock', { days: '0' });
});
