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

test.each(aboutPatients)('%s tells a stranger nothing', async (name) => {
  const { error } = await stranger.anyRest.schema('app').rpc(name, { p_patient: seedId('patient Nathan') });
  expect(error?.message).toBe('FORBIDDEN');
});
