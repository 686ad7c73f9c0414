import { afterEach, beforeEach, expect, test } from 'vitest';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedOncologistId } from './network_seeds';
import { oncologyPatientId } from './patient_seeds';

let sandbox: Sandbox;
beforeEach(async () => {
  sandbox = await startSandbox();
});
afterEach(() => sandbox.close());

const signedIn = (account: string) => signedInDevice(sandbox, account);
const look = { p_patient: oncologyPatientId, p_purpose: 'Consultation personnelle' };
const nothingFelt = { p_patient: oncologyPatientId, p_note: null, p_plan: null };

test('only approved information is published, and a campaign ends with its last day', async () => {
  const patient = await signedIn('patient');
  const published = async (p_kind: 'GLOSSARY' | 'CAMPAIGN' | 'EDUCATION', p_q: string | null = null) =>
    ((await patient.call('onco_published', { p_kind, p_lang: 'en', p_q })) ?? []).map(({ title }) => title);
  expect(await published('GLOSSARY')).toEqual([]);
  await decide(sandbox, 'publish_oncology_content', 'GLOSSARY');
  expect(await published('GLOSSARY')).toEqual(['Biopsy']);
  expect(await published('CAMPAIGN')).toEqual(['Free cervical screening']);
  expect(await published('EDUCATION', 'nipple')).toEqual(['Signs of breast cancer']);
});

test('guidance is kept only for who asked for it, and in the language of the answers', async () => {
  const patient = await signedIn('rachel');
  const answers = { age: 'Under 40', lump: 'no', changes: ['Skin that dimples or turns red'], family: 'no' };
  const assess = (p_answers: Record<string, string | string[]>, p_add_to_record: boolean) =>
    patient.call('onco_assess', {
      p_questionnaire: seedId('questionnaire breast'),
      p_patient: oncologyPatientId,
      p_answers,
      p_add_to_record,
    });
  const kept = async () => (await patient.call('onco_record_view', look)).assessments;

  expect(await assess(answers, false)).toMatchObject({
    saved: false,
    message: expect.stringContaining('Show this change to a doctor'),
  });
  expect(await kept()).toEqual([]);
  await assess(answers, true);
  await assess(answers, true);
  expect(await kept()).toMatchObject([{ title: 'My breasts' }]);
  await expect(assess({ ...answers, lump: [] }, true)).rejects.toThrow('FIELDS_MISSING');
});

test('a strong side effect reaches the care team once, and nobody where there is none', async () => {
  const patient = await signedIn('rachel');
  const doctor = await signedIn('divine');
  const alerts = async () =>
    ((await doctor.call('my_alert_center')) ?? []).filter(
      ({ patient_id }) => patient_id === oncologyPatientId,
    );

  const mild = { ...nothingFelt, p_effects: { fatigue: 2 } };
  expect(await patient.call('onco_side_effect_report', mild)).toEqual({ alerts: 0 });
  expect(await alerts()).toEqual([]);
  const strong = { ...nothingFelt, p_effects: { fatigue: 1, pain: 3, nausea: 3 } };
  expect(await patient.call('onco_side_effect_report', strong)).toEqual({ alerts: 1 });
  expect(await alerts()).toMatchObject([
    {
      kind: 'CLINICAL_RULE',
      why: 'Effet indésirable fort : Nausées, vomissements ; Douleurs. Traitement : Chimiothérapie avant chirurgie',
    },
  ]);

  const shivering = { ...nothingFelt, p_effects: { fever: 1 } };
  expect(await patient.call('onco_side_effect_report', shivering)).toEqual({ alerts: 1 });
  expect((await alerts())[0]?.why).toMatch(/^Fièvre ou frissons pendant le traitement\. /);
  const p_items = [
    {
      client_id: crypto.randomUUID(),
      type: 'BODY_TEMPERATURE',
      value: 38,
      unit: '°C',
      measured_at: new Date().toISOString(),
      quality: 'UNKNOWN' as const,
    },
  ];
  const measured = await patient.call('record_measurements', { p_patient: oncologyPatientId, p_items });
  expect(measured[0]?.evaluation).toBe('URGENT_VALUE');
  // By her treatment alone it was dangerous; without that it is no low temperature either.
  const [plan] = (await patient.call('onco_treatment_view', look)).plans ?? [];
  const { id: p_id = null, title = '', status = '', start_on = null, end_on = null } = plan ?? {};
  const p = { title, status, start_on, end_on, description: '', modality: 'HORMONE_THERAPY' };
  await doctor.call('onco_plan_save', { p_patient: oncologyPatientId, p_id, p });
  expect((await alerts()).map(({ why }) => why)).toContain('Fièvre : 38\u00a0°C');

  const alone = await signedIn('midwife');
  const hers = { ...strong, p_patient: seedId('patient MIDWIFE') };
  expect(await alone.call('onco_side_effect_report', hers)).toEqual({ alerts: 0 });
});

test('the record of a cancer is written by a doctor of the care team, and read by nobody outside', async () => {
  const [patient, doctor, outsider] = [
    await signedIn('rachel'),
    await signedIn('divine'),
    await signedIn('emmanuel'),
  ];
  const sheet = {
    cancer_site: 'Foie',
    histology: '',
    stage_system: '',
    stage: '',
    notes: '',
    diagnosis_id: null,
    diagnosed_on: null,
  };
  const save = (by: typeof doctor, p_id: string | null, p: typeof sheet & { entered_in_error?: true }) =>
    by.call('onco_diagnosis_save', { p_patient: oncologyPatientId, p_id, p });
  const sites = async () =>
    (await patient.call('onco_record_view', look)).details?.map(({ cancer_site }) => cancer_site);

  await expect(outsider.call('onco_record_view', look)).rejects.toThrow('FORBIDDEN');
  await expect(save(outsider, null, sheet)).rejects.toThrow('FORBIDDEN');
  await expect(save(patient, null, sheet)).rejects.toThrow('FORBIDDEN');
  await expect(save(doctor, null, { ...sheet, cancer_site: '  ' })).rejects.toThrow('FIELDS_MISSING');
  await save(doctor, null, sheet);
  expect(await sites()).toEqual(['Foie', 'Sein gauche']);

  expect(await patient.call('onco_record_view', look)).toMatchObject({
    diagnoses: [{ code: 'C50.9', certainty: 'CONFIRMED' }],
    uncoded_diagnoses: 1,
    imaging_orders: [{ tests: ['Mammographie', 'Échographie mammaire'] }],
    specialist_reports: [{ practitioner: 'Kiala Mbemba Divine', specialty: 'Oncologie' }],
  });

  const wrong = (await doctor.call('onco_record_view', look)).details?.[0]?.id ?? '';
  await save(doctor, wrong, { ...sheet, entered_in_error: true });
  expect(await sites()).toEqual(['Sein gauche']);
  await expect(save(doctor, wrong, sheet)).rejects.toThrow('ALREADY_DECIDED');

  const log = await patient.call('item_access_history', { p_patient: oncologyPatientId, p_limit: 200 });
  expect(log?.filter(({ action }) => action === 'ONCOLOGY_READ')).toMatchObject([
    { outcome: 'ALLOWED' },
    { outcome: 'DENIED' },
  ]);
});

test('who was expected for a treatment is not any more once it is stopped', async () => {
  const [patient, doctor] = [await signedIn('rachel'), await signedIn('divine')];
  const plan = async () => (await patient.call('onco_treatment_view', look)).plans?.[0];
  const { id = '', title = '', modality = '', start_on = null, end_on = null } = (await plan()) ?? {};
  const p = { title, modality, start_on, end_on, description: '', status: 'STOPPED' };
  await doctor.call('onco_plan_save', { p_patient: oncologyPatientId, p_id: id, p });
  const plans = (await patient.call('onco_treatment_view', look)).plans ?? [];
  const sessions = plans.find((each) => each.id === id)?.sessions?.map(({ status }) => status);
  expect(sessions).toEqual(['DONE', 'DONE', 'CANCELLED', 'CANCELLED']);
});

test('specialists come from the directory, and only who has free hours can be booked', async () => {
  const patient = await signedIn('patient');
  const found = await patient.call('onco_specialists', { p_onco: 'MEDICAL', p_lang: 'fr' });
  expect(found.items).toMatchObject([
    { user_id: seedOncologistId('Emmanuel'), accepting_patients: false },
    {
      user_id: seedOncologistId('Divine'),
      accepting_patients: true,
      areas: ['Chimiothérapie', 'Soins palliatifs'],
    },
  ]);
  const network = await patient.call('onco_network', { p_q: 'elikya', p_lang: 'en' });
  expect(network).toMatchObject({
    specialists: [{ name: 'Kiala Mbemba Divine', onco: ['Medical oncology', 'Palliative care and pain'] }],
    facilities: [{ name: 'Hôpital Elikya', type: 'Hospital', specialists: 1 }],
  });
  const centres = async (p_kind: 'IMAGING' | 'LAB') =>
    ((await patient.call('onco_exam_centers', { p_kind })) ?? []).map(({ name }) => name);
  expect(await centres('LAB')).toContain('Hôpital Elikya');
  expect(await centres('IMAGING')).toEqual(['Centre d’imagerie Nuru']);
});

test('a request for support goes to and fro, and neither side decides what the other has ended', async () => {
  const patient = await signedIn('rachel');
  const member = await signedIn('nurse');
  const organisation = seedId('support Lisungi Cancer');
  const asked = {
    p_patient: oncologyPatientId,
    p_org: organisation,
    p_help: 'FINANCIAL',
    p_message: null,
    p_phone: '+243820000053',
    p_consent: true,
  };
  await expect(patient.call('onco_support_request', { ...asked, p_consent: false })).rejects.toThrow(
    'CONFIRMATION_REQUIRED',
  );
  await expect(patient.call('onco_support_request', { ...asked, p_help: 'LEGAL' })).rejects.toThrow(
    'INVALID_TYPE',
  );
  await patient.call('onco_support_request', asked);
  expect(await member.call('onco_support_my_orgs')).toMatchObject([{ id: organisation, open: 1 }]);
  await expect(patient.call('onco_support_inbox', { p_org: organisation })).rejects.toThrow('FORBIDDEN');

  const [request] = (await member.call('onco_support_inbox', { p_org: organisation })) ?? [];
  const answer = (p_status: 'ACCEPTED' | 'DECLINED' | 'CLOSED', p_note: string) =>
    member.call('onco_support_respond', { p_id: request?.id ?? '', p_status, p_note });
  await expect(answer('DECLINED', ' ')).rejects.toThrow('REASON_REQUIRED');
  await answer('ACCEPTED', 'Venez jeudi.');
  await answer('ACCEPTED', 'Venez jeudi.');
  await answer('CLOSED', '');
  const [row] = (await patient.call('onco_support_my_requests', { p_patient: oncologyPatientId })) ?? [];
  expect(row).toMatchObject({ status: 'CLOSED', response_note: 'Venez jeudi.' });
  await expect(patient.call('onco_support_cancel', { p_id: row?.id ?? '' })).rejects.toThrow(
    'ALREADY_DECIDED',
  );
  const { data: news } = await patient.rest.from('notifications').select('title_key');
  expect(news?.map(({ title_key }) => title_key)).toEqual([
    'notifOncoSupportAnswered',
    'notifOncoSupportAnswered',
  ]);
});
