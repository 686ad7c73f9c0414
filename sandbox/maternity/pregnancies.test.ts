import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Delivery, PrenatalVisit } from '../../contract/maternity/pregnancies';
import { addDays } from '../engine/days';
import { seedId } from '../engine/seed_id';
import { oncologyPatientId } from '../oncology/patient_seeds';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedWardId, wardPatientId } from '../workspace/ward_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const grace = seedId('patient PATIENT');
const today = () => new Date(Date.now() + 3_600_000).toISOString().slice(0, 10);

const visit: PrenatalVisit = {
  weight_kg: '',
  bp_systolic: '',
  bp_diastolic: '',
  fundal_height_cm: '',
  fetal_heart_rate: '',
  urine_protein: '',
  complaints: '',
  observations: '',
  exams_requested: '',
  treatments: '',
  next_visit_on: '',
  fetal_movements: null,
  edema: null,
};

const newborn = { sex: 'FEMALE', birth_weight_g: 2310, apgar_1: 7, apgar_5: 9, notes: '' } as const;

const opened = {
  edd: '',
  edd_method: 'LMP',
  gravida: '3',
  para: '2',
  obstetric_history: '',
  risk_factors: [],
} as const;

test('a pregnancy is followed from its first visit to twins, whose records everybody concerned opens', async () => {
  const nurse = await signedInDevice(sandbox, 'nurse');
  const overview = async () => (await nurse.call('pregnancy_overview', { p_patient: grace }))?.[0];
  const open = (lmp_date: string) =>
    nurse.call('open_pregnancy', { p_patient: grace, p: { ...opened, risk_factors: [], lmp_date } });
  await expect(open(addDays(today(), 3))).rejects.toThrow('MEASURED_AT_OUT_OF_RANGE');
  await open(addDays(today(), -247));
  await expect(open(addDays(today(), -30))).rejects.toThrow('ALREADY_EXISTS');
  expect(await overview()).toMatchObject({
    status: 'ONGOING',
    gestational_days: 247,
    edd: addDays(today(), 33),
    missing: ['NO_PRENATAL_VISIT'],
    alerts: [],
  });
  const p_pregnancy = String((await overview())?.id);

  const see = (changes: Partial<PrenatalVisit>) =>
    nurse.call('add_prenatal_visit', { p_pregnancy, p: { ...visit, ...changes } });
  await expect(see({ bp_diastolic: '80' })).rejects.toThrow('SECONDARY_VALUE_INVALID');
  await expect(see({ bp_systolic: '12' })).rejects.toThrow('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  await see({ bp_systolic: '128', weight_kg: '71.5', next_visit_on: addDays(today(), 14) });
  expect(await overview()).toMatchObject({ missing: [], alerts: [], visits: [{ weight_kg: 71.5 }] });

  const observe = (p_values: object) =>
    nurse.call('add_labour_observation', { p_pregnancy, p_kind: 'MATERNAL_VITALS', p_note: '', p_values });
  const raised = async () =>
    (await nurse.call('my_alert_center'))
      ?.filter(({ patient_id, kind }) => patient_id === grace && kind === 'MEASUREMENT')
      .map(({ severity, why }) => `${severity} ${why}`)
      .reverse();
  const high = 'WARNING Tension trop haute : 149/93\u00a0mmHg';
  await observe({ bp_systolic: 146, bp_diastolic: 92 });
  await observe({ bp_systolic: 149, bp_diastolic: 93 });
  expect(await raised(), 'the same danger is told once').toEqual([high]);
  await observe({ bp_systolic: 168, bp_diastolic: 112, temperature: 38 });
  const graver = ['Tension trop haute : 168/112\u00a0mmHg', 'Fièvre : 38\u00a0°C'];
  expect(await raised()).toHaveLength(2);
  const dangers = async () => (await overview())?.alerts?.map(({ why }) => why);
  expect(await dangers()).toEqual(graver);

  const deliver = (changes: Partial<Delivery> = {}) =>
    nurse.call('record_delivery', {
      p_pregnancy,
      p: {
        delivered_at: new Date().toISOString(),
        mode: 'VAGINAL',
        mother_outcome: 'Stable',
        notes: '',
        newborns: [newborn, { ...newborn, sex: 'MALE', birth_weight_g: null }],
        ...changes,
      },
    });
  await expect(deliver({ newborns: [{ ...newborn, apgar_5: 11 }] })).rejects.toThrow(
    'VALUE_OUT_OF_PLAUSIBLE_RANGE',
  );
  expect((await overview())?.status, 'nothing of a refused birth remains').toBe('ONGOING');
  await deliver();
  await expect(deliver()).rejects.toThrow('ALREADY_EXISTS');
  const { newborns, ...delivered } = (await overview()) ?? {};
  expect(delivered).toMatchObject({ status: 'DELIVERED', missing: ['NO_POSTNATAL_VISIT'] });
  const names = ['Nouveau-né 1 de Nsimba Makiese Grâce', 'Nouveau-né 2 de Nsimba Makiese Grâce'];
  expect(newborns?.map(({ label }) => label)).toEqual(names);

  const mother = await signedInDevice(sandbox, 'patient');
  const record = await mother.call('read_patient_timeline', {
    p_patient: seedId('patient PATIENT'),
    p_purpose: 'Consultation de mon dossier',
    p_before: null,
    p_before_id: null,
    p_limit: 30,
  });
  expect(record?.map(({ label }) => label)).toContain('Accouchement par voie basse');
  const family = await mother.call('my_represented_patients');
  const hers = family?.filter(({ full_name }) => full_name?.startsWith('Nouveau-né'));
  expect(hers?.map(({ status, date_of_birth }) => [status, date_of_birth])).toEqual([
    ['VERIFIED', today()],
    ['VERIFIED', today()],
  ]);
  const [girl] = newborns ?? [];
  const p_patient = girl?.patient_id ?? '';
  expect(await mother.call('birth_info', { p_patient })).toMatchObject({
    gestational_age_days: 247,
    birth_weight_g: 2310,
    preterm: true,
  });
  const { team } = await mother.call('child_care_overview', { p_patient });
  expect(new Set(team?.map(({ care_role }) => care_role)), "her own doctors aren't the child's").toEqual(
    new Set(['NURSE']),
  );
  const colleague = await signedInDevice(sandbox, 'clarisse');
  expect((await colleague.call('my_patients')).map(({ label }) => label)).toEqual(
    expect.arrayContaining(names),
  );
  const stranger = await signedInDevice(sandbox, 'midwife');
  await expect(stranger.call('pregnancy_overview', { p_patient: grace })).rejects.toThrow('FORBIDDEN');

  await nurse.call('add_postnatal_visit', {
    p_pregnancy,
    p: {
      mother_observations: 'Se lève',
      newborn_patient_id: p_patient,
      newborn_observations: 'Tète bien',
      feeding: 'EXCLUSIVE_BREASTFEEDING',
      advice_given: '',
      danger_signs_explained: true,
      next_visit_on: '',
      mother_values: { bp_systolic: 124, bp_diastolic: 79, temperature: 36.9 },
      newborn_values: { nb_temperature: 38.6, nb_weight_g: 2290 },
    },
  });
  const ofGirl = `${names[0]} : Fièvre : 38,6\u00a0°C`;
  expect(await dangers(), 'a calm value alone ends nothing').toEqual([...graver, ofGirl]);
  const seen = (await nurse.call('my_alert_center'))?.filter(({ patient_id }) => patient_id === grace) ?? [];
  for (const { id } of seen)
    await nurse.call('acknowledge_measurement_alert', { p_alert: id, p_note: '', p_resolve: false });
  expect(await overview()).toMatchObject({
    missing: [],
    alerts: [{ why: ofGirl }],
  });
  expect(await mother.call('patient_measurement_alerts', { p_patient })).toHaveLength(1);

  await nurse.call('request_ai_assistance', {
    p_patient: grace,
    p_task: 'PRENATAL_SUMMARY',
    p_purpose: 'Aide',
    p_user_input: null,
  });
  await decide(sandbox, 'move_clock', '', { days: '1' });
  const answer = await nurse.call('my_ai_assist', {
    p_patient: grace,
    p_task: 'PRENATAL_SUMMARY',
    p_subject: null,
  });
  expect(answer?.output?.content).toMatchObject({
    alerts: [expect.stringContaining('38,6')],
    observations: expect.arrayContaining([
      'Accouchement à 35 SA + 2 j, 2 nouveau-nés.',
      "À l'accouchement : Stable",
    ]),
  });
});

test('the next pregnancy stands first, and an ultrasound tells its term without a last period', async () => {
  const nurse = await signedInDevice(sandbox, 'nurse');
  const open = (edd: string, lmp_date = '') =>
    nurse.call('open_pregnancy', {
      p_patient: grace,
      p: { ...opened, risk_factors: ['Diabète'], lmp_date, edd, edd_method: 'ULTRASOUND', para: '' },
    });
  const edd = addDays(today(), 280);
  // She has given birth today.
  await expect(open(addDays(edd, -7))).rejects.toThrow('MEASURED_AT_OUT_OF_RANGE');
  await expect(open(edd, addDays(today(), -7))).rejects.toThrow('MEASURED_AT_OUT_OF_RANGE');
  await open(edd);
  const all = await nurse.call('pregnancy_overview', { p_patient: grace });
  expect(all?.map(({ status }) => status)).toEqual(['ONGOING', 'DELIVERED']);
  expect(all?.[0]).toMatchObject({
    edd,
    missing: ['LMP_DATE', 'GRAVIDA', 'NO_PRENATAL_VISIT'],
    risk_factors: ['Diabète'],
  });
});

test('what was calm before a danger, or in the other one of twins, ends none', async () => {
  const midwife = await signedInDevice(sandbox, 'midwife');
  const p_patient = seedId('patient Astrid');
  const overview = async () => (await midwife.call('pregnancy_overview', { p_patient }))?.[0];
  const p_pregnancy = String((await overview())?.id);
  const see = async (changes: Partial<PrenatalVisit>) => {
    await midwife.call('add_prenatal_visit', { p_pregnancy, p: { ...visit, ...changes } });
    return (await overview())?.alerts?.map(({ why }) => why);
  };
  const acknowledgeAll = async () => {
    for (const { id: p_alert, kind, patient_id } of (await midwife.call('my_alert_center')) ?? []) {
      if (patient_id !== p_patient) continue;
      if (kind === 'MEASUREMENT')
        await midwife.call('acknowledge_measurement_alert', { p_alert, p_note: '', p_resolve: false });
      else await midwife.call('acknowledge_clinical_alert', { p_alert, p_note: '', p_resolve: false });
    }
  };
  const calm = { bp_systolic: '118', bp_diastolic: '76', fetal_heart_rate: '140' };
  const both = ['Cœur du fœtus trop lent : 90\u00a0bpm', 'Tension trop haute : 172/112\u00a0mmHg'];
  await see({ bp_systolic: '172', bp_diastolic: '112', fetal_heart_rate: '90' });
  await acknowledgeAll();
  const [day, hour] = new Date(Date.now() - 3_600_000).toISOString().split('T');
  const twoHoursAgo = `Observé à ${hour?.slice(0, 5)} (${day?.slice(8)} du mois)`;
  expect(await see({ ...calm, observations: twoHoursAgo })).toEqual(both);
  expect(await see({ ...calm, observations: 'Observé plus tôt, heure inconnue. Va bien' })).toEqual(both);
  expect(await see(calm)).toEqual([]);
  // Nobody knows whether it was before that.
  const late = { fetal_heart_rate: '90', observations: 'Observé plus tôt, heure inconnue' };
  expect(await see(late)).toEqual(both.slice(0, 1));

  await see({ fetal_heart_rate: '90', observations: 'Grossesse gémellaire' });
  await acknowledgeAll();
  await see({ fetal_heart_rate: '95' });
  const ofTwins = ['Cœur du fœtus trop lent : 95\u00a0bpm', 'Cœur du fœtus trop rapide : 185\u00a0bpm'];
  expect(await see({ fetal_heart_rate: '185' })).toEqual(ofTwins);
  expect(await see(calm)).toEqual(ofTwins);
  await acknowledgeAll();
  expect((await overview())?.alerts).toEqual([]);
});

test('a pregnancy ends without a child too, and a child who has stopped moving is an alert from 24 weeks on', async () => {
  const doctor = await signedInDevice(sandbox, 'doctor');
  const p_patient = oncologyPatientId;
  const overview = async () => (await doctor.call('pregnancy_overview', { p_patient }))?.[0];
  const openSince = (days: number) =>
    doctor.call('open_pregnancy', {
      p_patient,
      p: { ...opened, risk_factors: [], lmp_date: addDays(today(), -days) },
    });
  const see = async (changes: Partial<PrenatalVisit>) => {
    const p_pregnancy = String((await overview())?.id);
    await doctor.call('add_prenatal_visit', { p_pregnancy, p: { ...visit, ...changes } });
    return (await overview())?.alerts?.map(({ why }) => why);
  };
  await openSince(80);
  expect(await see({ fetal_movements: false }), 'too early to feel anything').toEqual([]);
  await decide(sandbox, 'end_pregnancy', String((await overview())?.id));
  expect(await overview()).toMatchObject({ status: 'ENDED', gestational_days: null, missing: [] });

  await openSince(170);
  const still = ['Aucun mouvement du fœtus perçu'];
  expect(await see({ fetal_movements: false })).toEqual(still);
  expect(await see({ fetal_movements: true }), 'until somebody has seen it').toEqual(still);
  const tooFast = 'Cœur du fœtus trop rapide : 181\u00a0bpm';
  expect(await see({ fetal_heart_rate: '181' })).toContain(tooFast);
  expect(await doctor.call('my_alert_center')).toContainEqual(
    expect.objectContaining({ severity: 'URGENT', why: tooFast }),
  );

  const open = async () => (await doctor.call('my_alert_center'))?.map(({ why }) => why);
  expect(await open()).toContain(still[0]);
  const children = async () => (await doctor.call('my_patients'))?.length;
  const before = await children();
  await doctor.call('record_delivery', {
    p_pregnancy: String((await overview())?.id),
    p: {
      delivered_at: new Date().toISOString(),
      mode: 'VAGINAL',
      mother_outcome: 'Nouveau-né 1 : Mort-né',
      notes: '',
      newborns: [],
    },
  });
  expect(await overview()).toMatchObject({ status: 'DELIVERED', newborns: [], alerts: [] });
  expect(await open(), 'nobody hurries to a child who is born').not.toContain(still[0]);
  expect(await children(), 'nobody has become a patient').toBe(before);

  await decide(sandbox, 'name_newborn', 'Nouveau-né 1 de', { name: 'Ilunga Nsimba Esther' });
  const mother = await signedInDevice(sandbox, 'patient');
  const family = await mother.call('my_represented_patients');
  expect(family?.map(({ full_name }) => full_name)).toContain('Ilunga Nsimba Esther');
});

async function prescribe(doctor: Awaited<ReturnType<typeof signedInDevice>>, p_patient: string) {
  const { version_id } = await doctor.call('create_prescription', {
    p_patient,
    p_items: [
      {
        off_catalog_reason: 'Préparation',
        require_catalog: true,
        medication_name: 'Vitamine K',
        strength: '1 mg',
        form: 'gouttes',
        dose_text: '2 gouttes',
        frequency_text: '2 fois par jour (08:00, 20:00)',
        times_per_day: 2,
        dose_times: ['08:00', '20:00'],
        quantity: 1,
        quantity_unit: 'flacon',
      },
    ],
    p_valid_days: 30,
  });
  await doctor.request(`/prescriptions/versions/${version_id}/sign`, {});
}

/** A child is born on the ward, and is prescribed something there. */
async function bornOnWard(mother: string) {
  const doctor = await signedInDevice(sandbox, 'florence');
  const p_patient = wardPatientId(mother);
  await doctor.call('join_admission_care', { p_admission: seedId(`admission ${mother}`) });
  const p = { ...opened, risk_factors: [], lmp_date: addDays(today(), -270) };
  await doctor.call('open_pregnancy', { p_patient, p });
  const [pregnancy] = (await doctor.call('pregnancy_overview', { p_patient })) ?? [];
  await doctor.call('record_delivery', {
    p_pregnancy: String(pregnancy?.id),
    p: {
      delivered_at: new Date().toISOString(),
      mode: 'VAGINAL',
      mother_outcome: 'Stable',
      notes: '',
      newborns: [newborn],
    },
  });
  const isKnown = async () =>
    (await doctor.call('my_patients')).some(({ label }) => label.startsWith('Nouveau-né de'));
  const overview = (await doctor.call('pregnancy_overview', { p_patient }))?.[0];
  const p_child = overview?.newborns?.[0]?.patient_id ?? '';
  await prescribe(doctor, p_child);
  const board = await doctor.call('department_board', { p_department: seedWardId });
  const p_admission = board.find(({ patient_id }) => patient_id === p_patient)?.admission_id ?? '';
  const leave = () =>
    doctor.call('discharge_patient', { p_admission, p_status: 'DISCHARGED', p_note: 'Guérie' });
  return { doctor, p_child, p_admission, isKnown, leave };
}

/** The doses that somebody can give who has taken the mother in charge. */
async function dosesFor(phone: Awaited<ReturnType<typeof signedInDevice>>, p_patient: string, stay: string) {
  await phone.call('join_admission_care', { p_admission: stay });
  return phone.call('patient_dose_schedule', { p_patient, p_hours: 12 });
}

const centre = seedId(`department ${seedId('organisation Centre de santé de Tshikula')} MATERNITY`);

/** The maternity of a health centre takes somebody over. */
async function takenOver(who: string) {
  await decide(sandbox, 'refer_inpatient', who);
  const midwife = await signedInDevice(sandbox, 'midwife');
  const [transfer] = await midwife.call('professional_worklist');
  const answer = { p_accept: true, p_department: centre, p_note: null };
  await midwife.call('decide_transfer', { p_transfer: transfer?.item_id ?? '', ...answer });
  const board = await midwife.call('department_board', { p_department: centre });
  return { midwife, p_admission: board.find(({ label }) => label.includes(who))?.admission_id ?? '' };
}

test('the next shift cares for a newborn too, and a ward that the child left no longer once the mother has gone', async () => {
  const { p_child, p_admission, isKnown, leave } = await bornOnWard('Irène');
  expect(await dosesFor(await signedInDevice(sandbox, 'nurse'), p_child, p_admission)).toHaveLength(1);
  await takenOver('Nouveau-né de');
  expect(await isKnown()).toBe(true);
  await leave();
  expect(await isKnown()).toBe(false);
});

test('a newborn goes with the mother into another hospital, where the nurses care for both', async () => {
  const { p_child, isKnown } = await bornOnWard('Godelieve');
  const { midwife, p_admission } = await takenOver('Godelieve');
  expect(await isKnown()).toBe(false);
  expect(await dosesFor(midwife, p_child, p_admission)).toHaveLength(1);
});

test('a newborn who has medicines to come stays in the care of the ward when the mother goes home', async () => {
  const { doctor, p_child, isKnown, leave } = await bornOnWard('Noëlla');
  await leave();
  expect(await isKnown()).toBe(true);
  expect(await doctor.call('patient_dose_schedule', { p_patient: p_child, p_hours: 12 })).toHaveLength(1);
  const onWard = await doctor.call('department_board', { p_department: seedWardId });
  expect(onWard.map(({ patient_id }) => patient_id)).toContain(p_child);
});
