import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, type newDevice, signedInDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

type Device = ReturnType<typeof newDevice>;
const signIn = (account: string) => signedInDevice(sandbox, account);

const [doctor, annie, félicien, nurse] = [
  seedUserId('DOCTOR'),
  seedDoctorId('Annie'),
  seedDoctorId('Félicien'),
  seedUserId('NURSE'),
];
const grace = seedId('patient PATIENT');
const nathan = seedId('patient Nathan');

const found = (device: Device, p_title: string, p_invitees: string[]) =>
  device.call('create_case_conference', { p_title, p_description: '', p_invitees, p_scheduled_at: null });
const ask = (device: Device, p_conv: string, p_patient: string) =>
  device.call('request_conference_consent', { p_conv, p_patient, p_purpose: 'Un avis' });
const read = (device: Device, p_conv: string) => device.call('conference_patient_records', { p_conv });
const newsOf = async (device: Device, category: string) =>
  (await device.rest.from('notifications').select('title_key').eq('category', category)).data?.map(
    ({ title_key }) => title_key,
  );

/** What her log says of the conference, the oldest line first. */
async function looksAt(patient: Device, p_patient: string) {
  const lines = (await patient.call('item_access_history', { p_patient, p_limit: 100 })) ?? [];
  return lines
    .filter(({ action }) => action === 'CONFERENCE_RECORD_READ')
    .map(({ who, outcome }) => `${who.split(' ').at(-1)} ${outcome}`)
    .reverse();
}

test('a record is there only while its owner agrees, and every look at it stands in her log', async () => {
  const [patient, organiser, colleague, stranger] = [
    await signIn('patient'),
    await signIn('doctor'),
    await signIn('annie'),
    await signIn('nurse'),
  ];
  const conference = await found(organiser, 'Céphalées', [annie, annie, doctor]);
  expect(await newsOf(colleague, 'CASE_CONFERENCE_INVITE')).toEqual(['notifCaseConferenceInvite']);
  await ask(organiser, conference, grace);
  // Its answer may be lost, and it is sent again.
  await ask(organiser, conference, grace);
  expect(await newsOf(patient, 'CONFERENCE_CONSENT')).toEqual(['notifConferenceConsent']);
  expect(await read(colleague, conference)).toEqual([
    { status: 'PENDING', purpose: 'Un avis', record: null },
  ]);

  const [request] = (await patient.call('my_conference_consents')) ?? [];
  expect(request).toMatchObject({ title: 'Céphalées', patient_name: null, status: 'PENDING' });
  expect(request?.doctors).toHaveLength(2);
  const answer = (device: Device, p_accept: boolean) =>
    device.call('answer_conference_consent', { p_id: request?.id ?? '', p_accept });
  await expect(answer(organiser, true)).rejects.toThrow('FORBIDDEN');
  const sheet = {
    cancer_site: 'Sein gauche',
    histology: '',
    stage_system: 'TNM',
    stage: 'T2N0M0',
    notes: '',
  };
  await organiser.call('onco_diagnosis_save', {
    p_patient: grace,
    p_id: null,
    p: { ...sheet, diagnosis_id: null, diagnosed_on: '2026-12-30' },
  });
  await answer(patient, true);
  const [shown] = (await read(colleague, conference)) ?? [];
  expect(shown?.record).toMatchObject({
    name: expect.stringContaining('Grâce'),
    sex: 'F',
    blood_group: 'O+',
    diagnoses: expect.arrayContaining([{ label: 'Sein gauche, TNM T2N0M0', on: '30/12/2026' }]),
  });
  await expect(read(stranger, conference)).rejects.toThrow('FORBIDDEN');

  // She has agreed to those who were there: with another one she is asked again.
  await organiser.call('invite_to_case_conference', { p_conv: conference, p_invitees: [félicien] });
  expect(await read(colleague, conference)).toMatchObject([{ status: 'PENDING', record: null }]);
  await answer(patient, true);
  await answer(patient, false);
  // A page that was left open still offers it.
  await answer(patient, true);
  expect(await read(colleague, conference)).toMatchObject([{ status: 'WITHDRAWN', record: null }]);
  expect(await newsOf(organiser, 'CONFERENCE_CONSENT_ANSWER')).toEqual(
    expect.arrayContaining(['notifConferenceConsentAccepted', 'notifConferenceConsentDeclined']),
  );
  expect(await looksAt(patient, grace)).toEqual(['Annie ALLOWED', 'Béatrice DENIED', 'Annie DENIED']);
});

test('a guardian answers for a child, until it is of age or the conference is closed', async () => {
  const [mother, organiser, colleague] = [
    await signIn('patient'),
    await signIn('doctor'),
    await signIn('félicien'),
  ];
  const conference = await found(organiser, 'Croissance', [félicien]);
  await ask(organiser, conference, nathan);
  const requests = async () =>
    ((await mother.call('my_conference_consents')) ?? []).filter(({ title }) => title === 'Croissance');
  const [request] = await requests();
  expect(request).toMatchObject({ patient_name: expect.stringContaining('Nathan') });
  await mother.call('answer_conference_consent', { p_id: request?.id ?? '', p_accept: true });
  expect((await read(colleague, conference))?.[0]?.record?.age).toBe(7);
  await decide(sandbox, 'move_clock', 'days', { days: '4100' });
  expect(await requests()).toEqual([]);
  await decide(sandbox, 'move_clock', 'days', { days: '0' });

  const close = (device: Device) =>
    device.call('close_case_conference', { p_conv: conference, p_summary: 'Rien à craindre.' });
  await expect(close(colleague)).rejects.toThrow('FORBIDDEN');
  await close(organiser);
  await close(organiser);
  expect(await read(colleague, conference)).toMatchObject([{ status: 'ENDED', record: null }]);
  expect(await requests()).toMatchObject([{ status: 'ENDED' }]);
  await expect(ask(organiser, conference, nathan)).rejects.toThrow('CONVERSATION_CLOSED');
  const said = await colleague.call('read_conversation', {
    p_conv: conference,
    p_before: null,
    p_before_id: null,
    p_limit: 10,
  });
  expect(said.map(({ body }) => body)).toEqual(['Conclusion : Rien à craindre.']);
});

test('only professionals confer, and present only whom they follow', async () => {
  const [patient, organiser, colleague] = [
    await signIn('patient'),
    await signIn('doctor'),
    await signIn('annie'),
  ];
  await expect(found(patient, 'Mon cas', [doctor])).rejects.toThrow('FORBIDDEN');
  await expect(found(organiser, 'Seul', [doctor])).rejects.toThrow('PARTICIPANT_NOT_ELIGIBLE');
  await expect(found(organiser, 'Avec elle', [seedUserId('MIDWIFE')])).rejects.toThrow(
    'PARTICIPANT_NOT_ELIGIBLE',
  );
  const conference = await found(organiser, 'Plaie', [annie, nurse]);
  await expect(ask(colleague, conference, grace)).rejects.toThrow('FORBIDDEN');
  const call = { p_conv: conference, p_type: 'VIDEO', p_client_call_id: 'one' } as const;
  expect(await organiser.call('start_call', call)).toMatchObject({ reason: 'GROUP_CALLS_NOT_YET_AVAILABLE' });

  // Whoever loses his patient can't go on showing her record to others.
  await ask(organiser, conference, grace);
  const [request] = (await patient.call('my_conference_consents')) ?? [];
  await patient.call('answer_conference_consent', { p_id: request?.id ?? '', p_accept: true });
  await patient.call('end_professional_access', { p_patient: grace, p_member: doctor });
  expect(await read(colleague, conference)).toMatchObject([{ status: 'WITHDRAWN', record: null }]);
  expect((await organiser.call('my_patients')).map(({ patient_id }) => patient_id)).not.toContain(grace);
});
