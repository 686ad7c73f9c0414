import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { newDevice } from '../test_client';

const patient = { p_patient: seedId('patient PATIENT') };
const hour = 3_600_000;
let sandbox: Sandbox;
let ahead = 0;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + ahead });
});
afterAll(() => sandbox.close());

async function phoneOf(account: string) {
  const phone = newDevice(sandbox);
  await phone.signIn(`${account}@tuvela.test`);
  await phone.register(account);
  const schedule = async () => (await phone.call('patient_dose_schedule', { ...patient, p_hours: 12 })) ?? [];
  const give = (p_dose: string, p_reason: string | null = null) =>
    phone.call('administer_dose', {
      p_dose,
      p_given: p_reason === null,
      p_at: new Date(Date.now() + ahead).toISOString(),
      p_reason,
    });
  return { ...phone, schedule, give };
}

test('two nurses see the same doses around now, and each dose is recorded once', async () => {
  const [nurse, other] = [await phoneOf('nurse'), await phoneOf('clarisse')];
  const doses = await nurse.schedule();
  expect(new Set(doses.map(({ status }) => status)).size).toBe(5);
  const [first, second] = doses.filter(({ status }) => status === 'SCHEDULED');
  if (!first || !second) throw new Error('Nothing to give');
  expect(await nurse.call('dose_safety_check', { p_dose: first.dose_id })).toMatchObject({
    medication: 'Benzylpénicilline',
    allergies: [{ substance: 'Pénicilline', reaction: 'Urticaire' }, { substance: 'Arachide' }],
    warnings: [],
    allergy_match: true,
  });

  await expect(nurse.give(first.dose_id, ' x ')).rejects.toThrow('REASON_REQUIRED');
  await nurse.give(first.dose_id, 'Allergie connue');
  await other.give(second.dose_id);
  await expect(nurse.give(second.dose_id)).rejects.toThrow('DOSE_ALREADY_RECORDED');
  const check = await nurse.call('dose_safety_check', { p_dose: second.dose_id });
  expect(check?.warnings).toEqual(['ALREADY_RECORDED']);
  const rowOf = async (id: string) => (await other.schedule()).find(({ dose_id }) => dose_id === id);
  expect(await rowOf(first.dose_id)).toMatchObject({ status: 'SKIPPED', skip_reason: 'Allergie connue' });
  expect(await rowOf(second.dose_id)).toMatchObject({
    status: 'TAKEN',
    recorded_by: 'Kabongo Mutombo Clarisse',
  });
  const stranger = await phoneOf('midwife');
  await expect(stranger.schedule()).rejects.toThrow('FORBIDDEN');
  await expect(stranger.give(first.dose_id)).rejects.toThrow('FORBIDDEN');
});

test('a hand-over is filled in from what was recorded, and a validated one stays as it is', async () => {
  const nurse = await phoneOf('nurse');
  await nurse.call('record_measurements', {
    ...patient,
    p_items: [
      {
        client_id: seedId('a reading'),
        type: 'BODY_TEMPERATURE',
        value: 38.5,
        unit: '°C',
        measured_at: new Date().toISOString(),
        quality: 'GOOD',
      },
    ],
  });
  const found = await nurse.call('handoff_prefill', { ...patient, p_hours: 8 });
  expect(found.vitals?.at(-1)).toMatch(/^\d\d:\d\d Température 38,5 °C$/);
  expect(found.meds_given?.at(-1)).toMatch(/^\d\d:\d\d Paracétamol 500 mg, 2 comprimés$/);
  expect(found.incidents).toContainEqual(expect.stringMatching(/Benzylpénicilline .* non administré/));

  const p_content = { state: 'Calme', vitals: '', care_done: '', meds_given: '', incidents: '', todo: '' };
  const save = (p_id: string | null, p_validate: boolean) =>
    nurse.call('save_handoff', { ...patient, p_id, p_content, p_validate, p_hours: 8, p_ai: false });
  const id = await save(null, false);
  expect(await save(id, true)).toBe(id);
  await expect(save(id, false)).rejects.toThrow('FORBIDDEN');
  const colleague = await phoneOf('clarisse');
  expect(await colleague.call('patient_handoffs', patient)).toMatchObject([
    { author: 'Ngalula Mbuyi Béatrice', status: 'VALIDATED', content: { state: 'Calme' } },
  ]);
});

test('whoever misses several doses in a row is told once, and so is her care team', async () => {
  ahead = 40 * hour;
  const nurse = await phoneOf('nurse');
  const told = async () =>
    (await nurse.rest.from('notifications').select('title_key').throwOnError()).data.filter(
      ({ title_key }) => title_key === 'notifAdherenceAlertCareTeam',
    ).length;
  expect((await nurse.schedule()).filter(({ status }) => status === 'MISSED')).not.toEqual([]);
  const alerts = await told();
  expect(alerts).toBeGreaterThan(0);
  await nurse.schedule();
  expect(await told()).toBe(alerts);
});
