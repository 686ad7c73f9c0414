import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { type Sandbox, startSandbox } from '../server';
import { createTables } from '../tables';
import { decide, newDevice } from '../test_client';
import { tellUnseenAnswers } from './requests';
import { simulateOutput } from './simulated_output';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

async function signedIn(account: string) {
  const device = newDevice(sandbox);
  await device.signIn(`${account}@tuvela.test`);
  const p_patient = (await device.call('my_onboarding_state')).patient_id ?? '';
  const subject = { p_patient, p_task: 'SYMPTOM_STRUCTURING' } as const;
  return {
    ...device,
    p_patient,
    ask: (text: string | null) =>
      device.call('request_ai_assistance', { ...subject, p_purpose: 'Aide', p_user_input: text }),
    read: (text: string | null) => device.call('my_ai_assist', { ...subject, p_subject: text }),
  };
}

test('an analysis needs a consent, takes its time, and answers only the same text', async () => {
  const nurse = await signedIn('nurse');
  expect(await nurse.ask('Fièvre')).toEqual({ status: 'REFUSED', reason: 'AI_SELF_USE_NOT_ENABLED' });
  expect(await nurse.read('Fièvre')).toBeNull();
  await nurse.call('set_ai_self_use', { p_patient: null, p_enabled: true });
  expect(await nurse.ask('Fièvre')).toEqual({ status: 'PENDING', reason: null });
  expect(await nurse.read('Fièvre')).toEqual({ status: 'PENDING', output: null });

  await decide(sandbox, 'set_ai_provider', 'gives up');
  await nurse.ask('Toux');
  await decide(sandbox, 'move_clock', '', { days: '1' });
  expect(await nurse.read('Fièvre')).toMatchObject({
    status: 'COMPLETED',
    output: { is_simulated: true, urgent_orientation: false, content: { orientation: 'SEE_DOCTOR_SOON' } },
  });
  expect(await nurse.read('Toux')).toEqual({ status: 'FAILED', output: null });
  expect(await nurse.read(null)).toBeNull();

  await decide(sandbox, 'set_ai_provider', 'none');
  expect(await nurse.call('ai_provider_available')).toBe(false);
  expect((await nurse.ask('Fièvre')).reason).toBe('AI_PROVIDER_NOT_CONFIGURED');
  expect((await nurse.read('Fièvre'))?.status).toBe('COMPLETED');
});

test('nobody reads what another person has asked, or consents for her', async () => {
  const patient = await signedIn('patient');
  const other = await signedIn('paramedic');
  const columns = 'user_input, ai_outputs(urgent_orientation)';
  const { data: mine } = await patient.rest.from('ai_requests').select(columns).order('created_at');
  expect(mine).toHaveLength(3);
  expect(mine?.at(-1)?.ai_outputs).toEqual([{ urgent_orientation: true }]);
  expect((await other.rest.from('ai_requests').select('id')).data).toEqual([]);
  const consent = { p_patient: patient.p_patient, p_enabled: false };
  await expect(other.call('set_ai_self_use', consent)).rejects.toThrow('FORBIDDEN');
});

test.each([
  ['Je veux mourir', 'EMERGENCY', /de l’aide maintenant/],
  ['Mon fils a avalé du pétrole', 'EMERGENCY', /ne doit pas attendre/],
  ['Mon bébé ne respire plus bien, il est bleu', 'EMERGENCY', /ne doit pas attendre/],
  ['Mon fils a avalé de l’eau de Javel', 'EMERGENCY', /ne doit pas attendre/],
  ["J'ai pris toute la boîte de paracétamol", 'EMERGENCY', /ne doit pas attendre/],
  ['Mon mari me frappe', 'EMERGENCY', /en sécurité/],
  ['My tooth hurts me since the blood test', 'CONTACT_YOUR_DOCTOR', /aucun conseil/],
  ["J'ai une boule au sein et je suis fatiguée", 'SEE_DOCTOR_SOON', /doit être examinée/],
  ['Je tousse un peu, et je suis bouleversée', 'SELF_CARE_ADVICE', /Reposez-vous/],
  ['Mes doigts picotent le soir', 'CONTACT_YOUR_DOCTOR', /aucun conseil/],
])('"%s" leads to %s', (question, orientation, answer) => {
  const { content, urgent_orientation } = simulateOutput(createTables(), 'SYMPTOM_STRUCTURING', question);
  expect(content).toMatchObject({ orientation, answer: expect.stringMatching(answer) });
  expect(urgent_orientation).toBe(orientation === 'EMERGENCY');
});

test('whoever has left before an answer came is told of it once, a patient only if it is urgent', () => {
  let now = Date.now();
  const tables = createTables();
  const world = new World(everything, tables, new Clock(() => now), new FileStore(tables));
  everything.sowSeeds(world);
  const askerUserId = seedUserId('PATIENT');
  const doctorUserId = seedUserId('DOCTOR');
  const ask = (input: string, isSeen = false, isForCare = false) =>
    tables.aiRequests.insert({
      patientId: seedId('patient PATIENT'),
      task: 'SYMPTOM_STRUCTURING',
      input,
      refusalReason: null,
      askerUserId: isForCare ? doctorUserId : askerUserId,
      isForCare,
      isSeen,
      fails: false,
      createdAt: world.clock.now(),
    });
  ask('Il ne respire plus bien');
  ask('Je saigne beaucoup', true);
  ask('Je tousse un peu');
  ask('Elle tousse un peu', false, true);
  const told = () => {
    tellUnseenAnswers(world);
    const lines = tables.notifications.where(({ titleKey }) => titleKey.startsWith('notifAi'));
    return lines.map(({ userId, titleKey }) => [userId, titleKey]);
  };
  expect(told()).toEqual([]);
  now += 30_000;
  told();
  expect(told()).toEqual([
    [askerUserId, 'notifAiUrgentOrientation'],
    [doctorUserId, 'notifAiOutputReady'],
  ]);
});
