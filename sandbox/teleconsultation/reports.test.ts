/*
 * Exercises the report, sharing, similar-case and transcript procedures end to end through
 * signed-in devices. One sandbox serves all the tests, so what one of them signs, shares or logs
 * is still there for the next. The operator's settings are shared as well: a test that moves the
 * clock or switches the AI provider has to put it back before it ends.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedReportId, seedTranscriptId } from './seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const signIn = (account: string) => signedInDevice(sandbox, account);

const grace = seedId('patient PATIENT');
const nathan = seedId('patient Nathan');
const asRead = (p_report: string) => ({ p_report, p_purpose: 'READ' }) as const;

/**
 * Shortens each log entry to the last word of the name, the action and the outcome, for example
 * "Grâce REPORT_READ ALLOWED", so that entries can be compared as text.
 */
const logOf = async (device: Awaited<ReturnType<typeof signIn>>, p_patient: string) =>
  ((await device.call('item_access_history', { p_patient, p_limit: 200 })) ?? []).map(
    ({ who, action, outcome }) => `${who.split(' ').at(-1)} ${action} ${outcome}`,
  );

test('a draft is proposed, saved and signed once; then the patient reads it and others are refused', async () => {
  const [doctor, patient, stranger] = [
    await signIn('doctor'),
    await signIn('patient'),
    await signIn('nurse'),
  ];
  const p_appointment = seedId('appointment fever');
  const draft = await doctor.call('start_report_draft', { p_appointment });
  expect(draft).toMatchObject({ status: 'DRAFT', ai_assisted: false });
  const p_draft = draft?.id ?? '';
  // Nothing has been written into the draft yet, and a report without content can't be signed.
  await expect(doctor.call('sign_report', { p_draft })).rejects.toThrow('REPORT_EMPTY');
  await expect(patient.call('start_report_draft', { p_appointment })).rejects.toThrow('FORBIDDEN');

  // Gives back the JSON body whatever the status, so a refusal shows up as an error code to
  // compare and not as an exception.
  const ai = async (appointment: string) =>
    (
      await doctor.request(`/appointments/${seedId(`appointment ${appointment}`)}/report-draft/ai`, {})
    ).json();
  const { content } = await ai('fever');
  expect(Object.keys(content).length).toBe(6);
  // The knee transcript holds only a complaint and a question, so no other section is filled.
  expect(Object.keys((await ai('knee')).content)).toEqual(['motif']);
  expect(await ai('1')).toEqual({ error: 'NOTHING_TO_DRAFT' });
  await decide(sandbox, 'set_ai_provider', 'There is none');
  expect(await ai('fever')).toEqual({ error: 'AI_NOT_ENABLED' });
  await decide(sandbox, 'set_ai_provider', 'It answers');

  // "autre" is not one of the six sections: the reading below expects the content without it,
  // while the working text keeps its outer spaces.
  const written = { p_draft, p_content: { ...content, autre: 'x' }, p_working_text: ' tel quel ' };
  await doctor.call('save_report_draft', written);
  // Starting again returns the same draft with what was saved, not a second one. It now counts as
  // AI-assisted, which it didn't at first.
  expect(await doctor.call('start_report_draft', { p_appointment })).toEqual({
    id: p_draft,
    status: 'DRAFT',
    ai_assisted: true,
    working_text: ' tel quel ',
    content,
  });
  await doctor.call('sign_report', { p_draft });
  await expect(doctor.call('save_report_draft', written)).rejects.toThrow('REPORT_SIGNED');
  expect(await patient.call('get_report', asRead(p_draft))).toMatchObject({
    ok: true,
    intact: true,
    content,
  });
  await expect(stranger.call('get_report', asRead(p_draft))).rejects.toThrow('CROSS_PATIENT_FORBIDDEN');
  // The log comes newest first, and the refused attempt is in it although the call itself threw.
  expect((await logOf(patient, grace)).slice(0, 3)).toEqual([
    'Béatrice CROSS_PATIENT_ATTEMPT DENIED',
    'Grâce REPORT_READ ALLOWED',
    'Patrick REPORT_SIGNED ALLOWED',
  ]);
  const history = { p_patient: grace, p_purpose: 'READ', p_before: null, p_before_id: null, p_limit: 1 };
  // The "diagnostic" section of the signed report is now an entry of the patient's timeline; with
  // a limit of 1 it has to be the first.
  expect(await doctor.call('read_patient_timeline', history)).toMatchObject([
    { entry_type: 'DIAGNOSIS', label: content.diagnostic, source: 'CLINICIAN' },
  ]);
});

test('a report that is signed while its consultation goes on is listed for its patient', async () => {
  const [doctor, patient] = [await signIn('doctor'), await signIn('patient')];
  const draft = await doctor.call('start_report_draft', { p_appointment: seedId('appointment 3') });
  const p_draft = draft?.id ?? '';
  await doctor.call('save_report_draft', { p_draft, p_content: { motif: 'Toux' }, p_working_text: '' });
  await doctor.call('sign_report', { p_draft });
  const listed = (await patient.call('patient_consultations', { p_patient: grace })) ?? [];
  expect(listed.map(({ report_id }) => report_id)).toContain(p_draft);
});

test('what is shared can be read until it is withdrawn or its time is over', async () => {
  const [patient, doctor] = [await signIn('patient'), await signIn('félicien')];
  const report = seedReportId('headache');
  const share = {
    p_patient: grace,
    p_item_type: 'REPORT',
    p_item: report,
    p_grantee: seedDoctorId('Félicien'),
    p_days: 7,
  } as const;
  const read = async () => (await doctor.call('get_report', asRead(report)))?.ok;
  // Without a share the call throws. Once a share has run out or been withdrawn, the same call
  // answers with ok false instead.
  await expect(read()).rejects.toThrow('CROSS_PATIENT_FORBIDDEN');

  await patient.call('share_item', share);
  expect(await read()).toBe(true);
  // It isn't one of her own: the notice leads there.
  const listed = ((await doctor.call('my_consultation_reports')) ?? []).map(({ id }) => id);
  expect(listed).not.toContain(report);
  const { data: news } = await doctor.rest.from('notifications').select('title_key, payload');
  expect(news).toContainEqual({ title_key: 'notifItemShared', payload: { report_id: report } });
  // Neither the transcript nor any other consultation has been opened with it.
  expect(await doctor.call('patient_consultations', { p_patient: grace })).toMatchObject([
    { report_id: report, transcript_id: null, transcribed: true },
  ]);
  await decide(sandbox, 'move_clock', '', { days: '8' });
  expect(await read()).toBe(false);
  await expect(doctor.call('patient_consultations', { p_patient: grace })).rejects.toThrow('FORBIDDEN');
  await decide(sandbox, 'move_clock', '', { days: '0' });

  const [shared] = (await patient.call('my_item_shares', { p_patient: grace })) ?? [];
  await expect(doctor.call('revoke_item_share', { p_share: shared?.id ?? '' })).rejects.toThrow('FORBIDDEN');
  // The clock is back at day 0, so the share would still be valid; the refusal that follows can
  // only come from the withdrawal.
  await patient.call('revoke_item_share', { p_share: shared?.id ?? '' });
  expect(await read()).toBe(false);
  // A read that merely answers ok false is logged as DENIED too.
  expect(await logOf(patient, grace)).toEqual(
    expect.arrayContaining([
      'Grâce ITEM_SHARED ALLOWED',
      'Félicien REPORT_READ ALLOWED',
      'Grâce ITEM_SHARE_REVOKED ALLOWED',
      'Félicien REPORT_READ DENIED',
    ]),
  );
});

test('what can’t be shared says why, and a child’s record has a shorter limit', async () => {
  const [patient, doctor] = [await signIn('patient'), await signIn('doctor')];
  // The defaults make a valid share. Each refused call below changes one value, so the refusal
  // comes from that value.
  const share = (changes: object) =>
    patient.call('share_item', {
      p_patient: nathan,
      p_item_type: 'REPORT',
      p_item: seedReportId('cough'),
      p_grantee: seedUserId('DOCTOR'),
      p_days: 7,
      ...changes,
    });
  expect(await patient.call('minor_rights_summary', { p_patient: nathan })).toMatchObject({
    is_minor: true,
    share_max_days: 7,
  });
  expect(await share({ p_days: 8 })).toMatchObject({ reason: 'SHARE_DURATION_INVALID' });
  expect(await share({ p_grantee: seedUserId('PHARMACY') })).toMatchObject({ reason: 'GRANTEE_NOT_ALLOWED' });
  expect(await share({ p_item: seedReportId('headache') })).toMatchObject({
    reason: 'CROSS_PATIENT_FORBIDDEN',
  });
  // The seeds left this report as a draft. Only the refusal is checked here, not its reason.
  expect(await share({ p_item: seedReportId('checkup') })).toMatchObject({ ok: false });
  expect(await share({})).toEqual({ ok: true });
  const { data: news } = await (await signIn('christian')).rest
    .from('notifications')
    .select('title_key, payload');
  // The whole list is compared, so the four refused attempts above must not have notified this
  // account.
  expect(news).toEqual([{ title_key: 'notifMinorItemShared', payload: { patient_id: nathan } }]);
  // The doctor has just been given one report of this child, which opens neither of these two.
  for (const name of ['minor_rights_summary', 'my_item_shares'] as const) {
    await expect(doctor.call(name, { p_patient: nathan })).rejects.toThrow('FORBIDDEN');
  }
  // At 18 the record is its owner's alone.
  await decide(sandbox, 'move_clock', '', { days: '4100' });
  // 4100 days are a little over eleven years, enough to take the child past full age, so whoever
  // acted for him until then is refused.
  await expect(patient.call('minor_rights_summary', { p_patient: nathan })).rejects.toThrow('FORBIDDEN');
  await decide(sandbox, 'move_clock', '', { days: '0' });
});

test('similar cases are only shown when there are so many that nobody is recognised', async () => {
  const doctor = await signIn('doctor');
  const search = (p_symptoms: string) => doctor.call('similar_cases', { p_symptoms });
  expect((await search('Maux de tête'))?.cases?.length).toBeGreaterThan(2);
  expect(await search('Douleur du genou')).toEqual({ enough: false, cases: null });
  await expect(search(' ')).rejects.toThrow('SYMPTOMS_REQUIRED');
});

test('a transcript that was changed after its sealing says so', async () => {
  const patient = await signIn('patient');
  const sealOf = async (name: string) => {
    const answer = await patient.call('get_transcript', {
      p_transcript: seedTranscriptId(name),
      p_purpose: 'READ',
    });
    // A refused answer gives null, so that it can't pass for a broken seal.
    return answer?.ok ? answer.seal?.intact : null;
  };
  // Both were seeded with the same lines, but "heart" lost its first segment after its fingerprint
  // was taken.
  expect([await sealOf('headache'), await sealOf('heart')]).toEqual([true, false]);
});
