import { afterEach, beforeEach, expect, test } from 'vitest';
import { isOpenDose } from '../../contract/workspace/nursing';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';
import { seedWardId } from '../workspace/ward_seeds';
import { lastDose } from './doses';
import { seedPrescriptionId } from './prescription_seeds';
import { seedShopProductId } from './stock_seeds';

const p_patient = seedId('patient PATIENT');
let sandbox: Sandbox;
beforeEach(async () => {
  sandbox = await startSandbox();
});
afterEach(() => sandbox.close());

async function phoneOf(account: string) {
  const phone = newDevice(sandbox);
  await phone.signIn(`${account}@tuvela.test`);
  await phone.register(account);
  const doses = async () =>
    (await phone.rest.from('medication_doses').select('*').order('scheduled_at').throwOnError()).data;
  const told = async (key: string) =>
    (await phone.rest.from('notifications').select('title_key, payload').throwOnError()).data.filter(
      ({ title_key }) => title_key === key,
    );
  const take = (p_dose: string, p_client_event_id: string, p_skip_reason: string | null = null) =>
    phone.call('record_dose', {
      p_dose,
      p_taken: p_skip_reason === null,
      p_taken_at: new Date().toISOString(),
      p_skip_reason,
      p_client_event_id,
    });
  return { ...phone, doses, told, take };
}

test('a dose is recorded once, by the patient or by a nurse', async () => {
  const [patient, nurse] = [await phoneOf('patient'), await phoneOf('nurse')];
  const own = (await patient.doses()).filter((dose) => dose.patient_id === p_patient);
  const [due, next] = own.filter(({ status }) => status === 'SCHEDULED');
  const missed = own.find(({ status }) => status === 'MISSED');
  if (!due || !next || !missed) throw new Error('Nothing to take');
  expect(await patient.take(due.id, 'first press')).toBe('TAKEN');
  expect(await patient.take(due.id, 'first press')).toBe('TAKEN');
  await expect(patient.take(due.id, 'another press')).rejects.toThrow('DOSE_ALREADY_RECORDED');
  expect(await patient.take(missed.id, 'late')).toBe('TAKEN_LATE');

  const given = { p_dose: next.id, p_given: true, p_at: new Date().toISOString(), p_reason: null };
  await nurse.call('administer_dose', given);
  await expect(patient.take(next.id, 'too late', 'Nausées')).rejects.toThrow('DOSE_ALREADY_RECORDED');
  await expect(nurse.take(due.id, 'for her')).rejects.toThrow('FORBIDDEN');
  expect(await nurse.doses()).toEqual([]);

  const board = await nurse.call('patient_adherence_board', { p_patient, p_days: 7 });
  expect(board?.find(({ medication }) => medication === 'Benzylpénicilline')).toMatchObject({
    strength: "1\u00a0million d'unités",
    dose: '1 flacon en intraveineuse',
    doses: expect.arrayContaining([{ at: due.scheduled_at, status: 'TAKEN' }]),
  });
  const stranger = await phoneOf('midwife');
  await expect(stranger.call('patient_adherence_board', { p_patient, p_days: 7 })).rejects.toThrow(
    'FORBIDDEN',
  );
});

test('a side effect reaches the care team once, and a severe one interrupts the treatment', async () => {
  const [patient, doctor] = [await phoneOf('patient'), await phoneOf('doctor')];
  const p_plan = seedId('plan Amlodipine');
  const report = { p_patient, p_plan, p_description: ' Vertiges ', p_severity: 'SEVERE' } as const;
  expect(await patient.call('report_adverse_event', report)).toEqual({
    advice_key: 'adviceAdverseSevere',
    treatment_changed: true,
  });
  await patient.call('report_adverse_event', report);
  const items = (await doctor.call('professional_worklist')) ?? [];
  expect(items.filter((item) => item.detail?.description === 'Vertiges')).toMatchObject([
    { kind: 'ADVERSE_EVENT', severity: 'URGENT' },
  ]);
  expect(await doctor.told('notifAdverseEventReported')).toHaveLength(1);
  const plan = async () =>
    (await patient.rest.from('medication_plans').select('status').eq('id', p_plan).single()).data;
  expect(await plan()).toEqual({ status: 'INTERRUPTION_REPORTED' });
  await decide(sandbox, 'resume_treatment', 'Amlodipine');
  expect(await plan()).toEqual({ status: 'ACTIVE' });

  const sent = (changes: object) => patient.call('report_adverse_event', { ...report, ...changes });
  await expect(sent({ p_description: 'ab ' })).rejects.toThrow('SYMPTOMS_REQUIRED');
  await expect(sent({ p_patient: seedId('patient Nathan') })).rejects.toThrow('FORBIDDEN');
});

test('doses are told when their hour has come, and those who represent a child learn for whom', async () => {
  const [mother, father] = [await phoneOf('patient'), await phoneOf('christian')];
  const before = (await mother.told('notifDoseReminder')).length;
  await mother.doses();
  expect(await mother.told('notifDoseReminder')).toHaveLength(before);

  const wait = (days: number) => decide(sandbox, 'move_clock', 'clock', { days: `${days}` });
  await wait(1);
  await father.doses();
  await father.doses();
  expect(await father.told('notifDoseReminder')).toMatchObject([
    { payload: { patient_id: seedId('patient Nathan') } },
  ]);
  expect(await mother.told('notifDoseReminder')).toHaveLength(before + 1);

  await wait(3);
  await father.doses();
  expect(await father.told('notifAdherenceMissedDoses')).toHaveLength(1);
  await wait(12);
  await mother.doses();
  expect(await father.told('notifAdherenceMissedDoses'), 'the same row is told once').toHaveLength(1);
  const { data } = await father.rest.from('medication_plans').select('status').throwOnError();
  expect(data).toEqual([{ status: 'COMPLETED' }]);
});

test('a child in a hospital is given her medicines there: at home nobody is told that it is time, or was forgotten', async () => {
  const [father, doctor] = [await phoneOf('christian'), await phoneOf('florence')];
  await decide(sandbox, 'request_transfer', 'Nathan');
  const transfers = (await doctor.call('professional_worklist')).filter(
    ({ kind }) => kind === 'TRANSFER_REQUEST',
  );
  for (const { item_id: p_transfer } of transfers) {
    const answer = { p_accept: true, p_department: seedWardId, p_note: null };
    await doctor.call('decide_transfer', { p_transfer, ...answer });
  }
  const toGive = async () => (await father.doses()).filter(({ status }) => isOpenDose(status));
  expect(await toGive(), 'he would give it twice').toEqual([]);
  const wait = (days: string) => decide(sandbox, 'move_clock', 'clock', { days });
  await wait('2');
  expect(await toGive()).toEqual([]);
  expect(await father.told('notifDoseReminder')).toEqual([]);

  const board = await doctor.call('department_board', { p_department: seedWardId });
  const p_admission = board.find(({ label }) => label.includes('Nathan'))?.admission_id ?? '';
  await doctor.call('join_admission_care', { p_admission });
  await doctor.call('discharge_patient', { p_admission, p_status: 'DISCHARGED', p_note: 'Guéri' });
  // The first that he forgets himself, after two that no nurse has noted.
  await wait('3');
  expect(await toGive()).not.toEqual([]);
  expect(await father.told('notifAdherenceMissedDoses')).toEqual([]);
});

test('who buys the rest after the last planned day takes it from then on', async () => {
  const [patient, pharmacy] = [await phoneOf('patient'), await phoneOf('pharmacy')];
  const about = { p_org: seedId('organisation PHARMACY') };
  const { data } = await patient.rest
    .from('prescription_versions')
    .select('qr_token')
    .eq('prescription_id', seedPrescriptionId('PATIENT infection'))
    .single()
    .throwOnError();
  const sold = { ...about, p_token: data.qr_token ?? '' };
  const item_id = (await pharmacy.call('pharmacy_open_prescription', sold))?.items?.[1]?.item_id ?? '';
  const some = { product_id: seedShopProductId('AMOX-500-GEL'), lot_id: seedId('lot AMX-77'), quantity: 6 };
  await pharmacy.call('dispense_prescription', { ...sold, p_lines: [{ item_id, ...some }] });
  await decide(sandbox, 'move_clock', 'clock', { days: '9' });
  const open = async () =>
    (await patient.doses()).filter(({ status }) => status === 'SCHEDULED').map(({ plan_id }) => plan_id);
  const before = new Set(await open());
  await pharmacy.call('confirm_prescription_sale', { ...sold, p_lines: [{ item_id }] });
  expect(new Set(await open()).size).toBe(before.size + 1);
});

type Phone = Awaited<ReturnType<typeof phoneOf>>;

test.each([
  [
    'has harmed a child',
    (mother: Phone, [dose]: Awaited<ReturnType<Phone['doses']>>) =>
      mother.call('report_adverse_event', {
        p_patient: dose?.patient_id ?? '',
        p_plan: dose?.plan_id ?? '',
        p_description: 'Vomissements',
        p_severity: 'SEVERE',
      }),
  ],
  [
    'an allergy speaks against',
    (mother: Phone) =>
      mother.rest
        .from('allergies')
        .insert({
          patient_id: seedId('patient Nathan'),
          substance: 'Zinc',
          category: 'MEDICATION',
          reaction: null,
        })
        .throwOnError(),
  ],
])('nobody is reminded of a medicine that %s, or told that it was forgotten', async (_why, speakAgainst) => {
  const [mother, father] = [await phoneOf('patient'), await phoneOf('christian')];
  await speakAgainst(mother, await father.doses());
  await decide(sandbox, 'move_clock', 'clock', { days: '5' });
  await father.doses();
  expect(await father.told('notifDoseReminder')).toEqual([]);
  expect(await father.told('notifAdherenceMissedDoses')).toEqual([]);
});

test.each([
  ['07:10', '12T20:00', 1],
  ['12:00', '13T08:00', 1],
  ['22:17', '13T20:00', 1],
  ['23:30', '13T20:00', 2],
  ['00:30', '12T20:00', 2],
])(
  'three days of treatment that begin on the 10th at %s end on the %s, at UTC+%d',
  (time, expected, hoursAhead) => {
    const clock = new Clock(() => Date.parse(`2027-01-10T${time}+0${hoursAhead}:00`));
    const last = new Date(`2027-01-${expected}+0${hoursAhead}:00`).toISOString();
    expect(lastDose(clock, ['08:00', '20:00'], 3, hoursAhead)).toBe(last);
  },
);

/** Begins the first treatment of a prescription, and answers how to read its doses. */
async function begin(phone: Awaited<ReturnType<typeof phoneOf>>, prescription: string, times: string[]) {
  const { data } = await phone.rest
    .from('prescription_versions')
    .select('prescription_items(id)')
    .eq('prescription_id', seedPrescriptionId(prescription))
    .single()
    .throwOnError();
  const before = (await phone.doses()).map(({ plan_id }) => plan_id);
  await phone.call('create_plan_from_prescription', {
    p_item: data.prescription_items[0]?.id ?? '',
    p_reminder_times: times,
  });
  return async () => (await phone.doses()).filter(({ plan_id }) => !before.includes(plan_id));
}

test('whatever the hour, a treatment has as many doses as were prescribed', async () => {
  const mother = await phoneOf('patient');
  const doses = await begin(mother, 'Nathan malaria', ['08:00', '20:00']);
  await decide(sandbox, 'move_clock', 'clock', { days: '6' });
  expect(await doses()).toHaveLength(6);
});

test('who lives in Lubumbashi is asked at the hours of her own clock', async () => {
  const patient = await phoneOf('patient');
  await patient.call('update_my_personal_info', {
    p_phone: '+243810000001',
    p_nationality_code: 'CD',
    p_zone_code: 'CD-HK-LUB',
    p_address_detail: '',
    p_address_line: '',
    p_emergency_name: 'Ilunga',
    p_emergency_relation: 'BROTHER',
    p_emergency_phone: '+243810000002',
    p_emergency_address: '',
    p_height_cm: null,
    p_blood_group: null,
  });
  const doses = await begin(patient, 'PATIENT infection', ['08:00', '23:30']);
  const hours = (await doses()).map(({ scheduled_at }) => scheduled_at.slice(11, 16));
  expect(new Set(hours)).toEqual(new Set(['06:00', '21:30']));
});
