import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';

let sandbox: Sandbox;
let stranger: Awaited<ReturnType<typeof signedInDevice>>;
beforeAll(async () => {
  sandbox = await startSandbox();
  stranger = await signedInDevice(sandbox, 'midwife');
});
afterAll(() => sandbox.close());

/** The procedures that ask for nothing but a patient. */
const aboutPatients = readdirSync('contract', { recursive: true, encoding: 'utf8' })
  .filter((name) => name.endsWith('.ts') && !name.endsWith('.test.ts'))
  .flatMap((name) => [
    ...readFileSync(join('contract', name), 'utf8').matchAll(
      /^ {2}(\w+): \{\s*params: \{ p_patient: string(?: \| null)? \};/gm,
    ),
  ])
  .map(([, name = '']) => name)
  // It answers a professional that she may see nothing.
  .filter((name) => name !== 'my_access_rights');

const days = { p_from: '2026-01-01T00:00:00Z', p_to: '2027-01-01T00:00:00Z' };

test.each<[name: string, asked: object]>([
  ...aboutPatients.map((name): [string, object] => [name, {}]),
  ['growth_chart', { p_indicator: 'WFA' }],
  ['measurement_summary', { p_type: 'HEART_RATE', ...days }],
  ['adherence_summary', days],
  ['measurement_observations', { p_days: 30 }],
  ['monitoring_notification_log', { p_days: 14 }],
  ['patient_adherence_board', { p_days: 7 }],
  ['patient_dose_schedule', { p_hours: 12 }],
  ['handoff_prefill', { p_hours: 8 }],
  ['my_privacy_history', { p_limit: 10 }],
  ['item_access_history', { p_limit: 10 }],
])('%s tells a stranger nothing', async (name, asked) => {
  const { error } = await stranger.anyRest
    .schema('app')
    .rpc(name, { p_patient: seedId('patient Nathan'), ...asked });
  expect(error?.message).toBe('FORBIDDEN');
});
