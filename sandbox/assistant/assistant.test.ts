import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { createTables } from '../tables';
import { decide, newDevice } from '../test_client';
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
  const subject = { p_patient, p_task: 'LAB_EXPLANATION' } as const;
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
  ['Je tousse un peu', 'SELF_CARE_ADVICE', /Reposez-vous/],
])('"%s" leads to %s', (question, orientation, answer) => {
  const { content, urgent_orientation } = simulateOutput(createTables(), 'SYMPTOM_STRUCTURING', question);
  expect(content).toMatchObject({ orientation, answer: expect.stringMatching(answer) });
  expect(urgent_orientation).toBe(orientation === 'EMERGENCY');
});
