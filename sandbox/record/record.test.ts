import { afterAll, beforeAll, expect, test } from 'vitest';
import { addDays } from '../engine/days';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const purpose = 'Consultation de mon dossier';

const signIn = (kind: string) => signedInDevice(sandbox, kind);

test('a timeline is read to its end, page by page, without a gap or a double', async () => {
  const patient = await signIn('patient');
  const { patient_id: p_patient } = await patient.call('record_overview');
  const seen: string[] = [];
  let last: { occurred_at: string; entry_id: string } | undefined;
  for (;;) {
    const rows = await patient.call('read_patient_timeline', {
      p_patient,
      p_purpose: purpose,
      p_before: last?.occurred_at ?? null,
      p_before_id: last?.entry_id ?? null,
      p_limit: 30,
    });
    seen.push(...rows.map(({ entry_id }) => entry_id));
    last = rows.at(-1);
    if (rows.length < 30) break;
  }
  expect(seen.length).toBeGreaterThan(60);
  expect(new Set(seen).size).toBe(seen.length);
});

test('a card is read by professionals alone, and only while it is valid', async () => {
  const [patient, doctor] = [await signIn('patient'), await signIn('doctor')];
  const { qr } = await patient.call('create_record_share', { p_minutes: 15 });
  // Nobody could say who of a pharmacy has read it at the counter.
  for (const phone of [patient, await signIn('pharmacy')]) {
    expect(await phone.call('open_record_share', { p_qr: qr })).toMatchObject({
      reason: 'PROFESSIONAL_REQUIRED',
    });
  }
  // As somebody types it who has no camera.
  const p_qr = `TUVELA:CARD:${qr.split(':')[2]?.toLowerCase().replaceAll('-', ' ')}`;
  expect(await doctor.call('open_record_share', { p_qr })).toMatchObject({
    ok: true,
    allergies: ['Pénicilline', 'Arachide'],
  });
  expect(await doctor.call('open_record_share', { p_qr: `${qr}x` })).toMatchObject({ ok: false });
});

test('a card names a cancer, its treatment and a pregnancy, and never why that one is watched', async () => {
  const [patient, doctor] = [await signIn('rachel'), await signIn('doctor')];
  const { patient_id: p_patient } = await patient.call('record_overview');
  const lmp_date = new Date(Date.now() - 70 * 86_400_000).toISOString().slice(0, 10);
  const p = { lmp_date, edd: '', edd_method: 'LMP', gravida: '', para: '', obstetric_history: '' } as const;
  await doctor.call('open_pregnancy', { p_patient, p: { ...p, risk_factors: ['VIH'] } });
  const { qr } = await patient.call('create_record_share', { p_minutes: 15 });
  const card = await doctor.call('open_record_share', { p_qr: qr });
  const due = addDays(lmp_date, 280).split('-').reverse().join('/');
  expect(card).toMatchObject({
    conditions: ['Cancer : Sein gauche', `Grossesse en cours, terme prévu le ${due}`],
    treatments: ['Chimiothérapie avant chirurgie'],
  });
  expect(JSON.stringify(card)).not.toContain('VIH');
});

test('every kind of dose stands in a plan, and what a parent declares waits for a professional', async () => {
  const [patient, doctor] = [await signIn('patient'), await signIn('doctor')];
  const [daniella, nathan] = [seedId('patient Daniella'), seedId('patient Nathan')];
  const plans = await Promise.all(
    [daniella, nathan].map((p_patient) => patient.call('patient_vaccination_plan', { p_patient })),
  );
  const doses = plans.flatMap((plan) => plan.doses ?? []);
  expect(new Set(doses.map(({ status }) => status))).toEqual(
    new Set([
      'DONE',
      'DEFERRED',
      'WAITING_PREVIOUS_DOSE',
      'PAST_CATCH_UP_LIMIT',
      'UPCOMING',
      'DUE_SOON',
      'DUE',
      'OVERDUE',
    ]),
  );
  const dose = {
    p_patient: daniella,
    p_vaccine_code: 'IPV',
    p_dose_number: 1,
    p_administered_on: new Date().toISOString().slice(0, 10),
    p_lot: null,
    p_center: null,
    p_administered_by_name: null,
  };
  await patient.call('record_vaccination', dose);
  const recorded = async () => {
    const { doses } = await doctor.call('patient_vaccination_plan', { p_patient: daniella });
    return doses?.find(({ vaccine_code }) => vaccine_code === 'IPV');
  };
  expect(await recorded()).toMatchObject({ status: 'DONE', given: { verification: null } });
  const otherDay = { ...dose, p_administered_on: addDays(dose.p_administered_on, -30) };
  await expect(doctor.call('record_vaccination', otherDay)).rejects.toThrow('DOSE_ALREADY_RECORDED');
  await doctor.call('record_vaccination', dose);
  expect(await recorded()).toMatchObject({ given: { verification: 'CONFIRMED' } });
  const timeline = await patient.call('read_patient_timeline', {
    p_patient: daniella,
    p_purpose: purpose,
    p_before: null,
    p_before_id: null,
    p_limit: 30,
  });
  const ofToday = timeline.filter(
    ({ entry_type, occurred_at }) =>
      entry_type === 'VACCINATION' && occurred_at.startsWith(dose.p_administered_on),
  );
  expect(ofToday.map(({ source }) => source)).toEqual(['CLINICIAN']);
  await expect(doctor.call('record_vaccination', dose)).rejects.toThrow('DOSE_ALREADY_RECORDED');
});

test.each([
  [258, true],
  [259, false],
])('a child who is born after %i days is premature: %s', async (gestational_age_days, preterm) => {
  const doctor = await signIn('doctor');
  const p_patient = seedId('patient Nathan');
  const known = await doctor.call('birth_info', { p_patient });
  await doctor.call('save_birth_record', {
    p_patient,
    p_data: { ...known, gestational_age_days, neonatal_history: '' },
  });
  expect(await doctor.call('birth_info', { p_patient })).toMatchObject({ preterm });
});

test('a parent reads a record until the child is of age', async () => {
  const patient = await signIn('patient');
  const p_patient = seedId('patient Nathan');
  const read = () => patient.call('birth_info', { p_patient });
  await read();
  await decide(sandbox, 'move_clock', '', { days: '4100' });
  await expect(read()).rejects.toThrow('FORBIDDEN');
  await decide(sandbox, 'move_clock', '', { days: '0' });
  await read();
});

test('what a patient has added is confirmed, or stays in the history as wrong', async () => {
  const patient = await signIn('patient');
  await decide(sandbox, 'confirm_record_entry', 'Arachide');
  await decide(sandbox, 'refuse_record_entry', 'Appendicectomie');
  const { allergies, history } = await patient.call('record_overview');
  expect(allergies).toContainEqual(
    expect.objectContaining({ substance: 'Arachide', verification: 'CONFIRMED', source: 'CLINICIAN' }),
  );
  expect(history?.map(({ label }) => label)).toEqual(['Diabète chez la mère']);
});
