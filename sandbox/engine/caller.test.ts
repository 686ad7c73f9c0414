import { expect, test } from 'vitest';
import type { AccountKind } from '../../contract/account';
import { type PrivacyScope, privacyScopes } from '../../contract/privacy';
import { seedUserId } from '../account/seeds';
import * as everything from '../everything';
import { createTables } from '../tables';
import { startSession } from './auth/sessions';
import { Caller } from './caller';
import { Clock } from './clock';
import { seedId } from './seed_id';
import { FileStore } from './storage/file_store';
import { World } from './world';

const tables = createTables();
const world = new World(everything, tables, new Clock(), new FileStore(tables));
everything.sowSeeds(world);
const { procedures } = everything;

function callerOf(kind: AccountKind): Caller {
  startSession(world, tables.users.mustGet(seedUserId(kind)), 'password');
  return new Caller(tables, world.clock, tables.sessions.all().at(-1)?.id);
}

const child = seedId('patient Nathan');
const p_patient = child;
const hospital = seedId('organisation HOSPITAL');
const village = seedId('organisation Centre de santé de Tshikula');

test.each<[AccountKind, string, (caller: Caller) => void, 'yes' | 'FORBIDDEN']>([
  ['PATIENT', 'acts for her child', (caller) => caller.mustActFor(child), 'yes'],
  ['DOCTOR', 'acts for a patient', (caller) => caller.mustActFor(child), 'FORBIDDEN'],
  ['DOCTOR', 'cares for his patient', (caller) => caller.mustCareFor(child), 'yes'],
  ['NURSE', 'cares for a patient of somebody else', (caller) => caller.mustActOrCareFor(child), 'FORBIDDEN'],
  ['HOSPITAL', 'manages itself', (caller) => caller.mustManage(hospital), 'yes'],
  ['MIDWIFE', 'manages the village’s health centre', (caller) => caller.mustManage(village), 'yes'],
  ['DOCTOR', 'manages the hospital', (caller) => caller.mustManage(hospital), 'FORBIDDEN'],
  ['DOCTOR', 'works at the hospital', (caller) => caller.mustWorkAt(hospital), 'yes'],
  ['PHARMACY', 'works at the hospital', (caller) => caller.mustWorkAt(hospital), 'FORBIDDEN'],
  ['PATIENT', 'acts for nobody known', (caller) => caller.mustActFor(seedId('nobody')), 'FORBIDDEN'],
])('%s %s: %s', (kind, _what, ask, answer) => {
  const caller = callerOf(kind);
  if (answer === 'yes') ask(caller);
  else expect(() => ask(caller)).toThrow(answer);
});

test('a visitor is asked to sign in, whatever the question', () => {
  expect(() => new Caller(tables, world.clock).mustActFor(child)).toThrow('AUTH_REQUIRED');
});

/** What a doctor asks to read of the parts of a record that are opened one by one. */
const reads = {
  MEDICAL_RECORDS: (caller) => procedures.my_medical_documents({ p_patient }, caller, tables, world),
  MEASUREMENTS: (caller) => procedures.smart_health_overview({ p_patient }, caller, tables, world),
  MEDICATION_ADHERENCE: (caller) =>
    procedures.patient_adherence_board({ p_patient, p_days: 7 }, caller, tables, world),
  AI_ANALYSIS: (caller) =>
    procedures.my_ai_assist({ p_patient, p_task: 'NURSING_HANDOFF', p_subject: null }, caller, tables, world),
} satisfies Partial<Record<PrivacyScope, (caller: Caller) => unknown>>;

/** Changes what of the child's record a doctor is let into. */
function letInto(caller: Caller, scopes: PrivacyScope[]): void {
  const given = tables.consents.where(
    ({ patientId, granteeUserId }) => patientId === child && granteeUserId === caller.userId,
  );
  for (const { id } of given) tables.consents.update(id, { scopes });
}

test.each(Object.keys(reads))('who was let into %s alone reads nothing else', (opened) => {
  const caller = callerOf('DOCTOR');
  letInto(caller, [opened as PrivacyScope]);
  const today = [world.clock.now({ hours: -1 }), world.clock.now()] as const;
  expect(privacyScopes.filter((part) => caller.caresFor(child, part))).toEqual([opened]);
  expect(privacyScopes.filter((part) => caller.caredFor(child, ...today, part))).toEqual([opened]);
  for (const [part, read] of Object.entries(reads)) {
    if (part === opened) read(caller);
    else expect(() => read(caller), part).toThrow('FORBIDDEN');
  }
});

test('a record shows what laboratories have found only to whom the patient allows it', () => {
  const caller = callerOf('DOCTOR');
  const found = (scopes: PrivacyScope[]) => {
    letInto(caller, scopes);
    const asked = { p_patient, p_purpose: 'Suivi', p_before: null, p_before_id: null, p_limit: 100 };
    const rows = procedures.read_patient_timeline(asked, caller, tables, world);
    return rows.filter(({ entry_id }) => tables.labResults.get(entry_id)).length;
  };
  expect(found(['MEDICAL_RECORDS', 'LAB_RESULTS'])).toBeGreaterThan(0);
  expect(found(['MEDICAL_RECORDS'])).toBe(0);
});

test('whose approval has ended neither manages an organisation nor works for it', () => {
  tables.professionals.update(seedUserId('MIDWIFE'), { status: 'EXPIRED' });
  expect(() => callerOf('MIDWIFE').mustWorkAt(village)).toThrow('FORBIDDEN');
});
