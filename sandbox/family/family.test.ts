import { beforeEach, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import type { Caller } from '../engine/caller';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { openNewbornRecords } from '../maternity/newborns';
import { openRelations } from '../permissions/care_relations';
import { openChildRecord } from '../profile/child_record';
import { createTables } from '../tables';
import { familyDecisions } from './decisions';
import { familyProcedures } from './procedures';

const grandmother = seedUserId('PATIENT');
let world: World;

beforeEach(() => {
  const tables = createTables();
  world = new World(everything, tables, new Clock(), new FileStore(tables));
  everything.sowSeeds(world);
});

/** Lets somebody have a child whose own record her mother had opened. */
function giveBirth(): { motherId: string; childId: string } {
  const { tables, clock } = world;
  const createdAt = clock.now();
  const dateOfBirth = clock.today({ years: -17 });
  const person = { fullName: 'Ilunga Nsimba Ruth', dateOfBirth, sex: 'FEMALE', createdAt } as const;
  const { id: motherId } = openChildRecord(tables, person);
  const pregnancy = tables.pregnancies.insert({
    patientId: motherId,
    status: 'ONGOING',
    lmpDate: clock.today({ days: -275 }),
    dueDate: null,
    dueDateMethod: 'LMP',
    gravida: 1,
    para: 0,
    riskFactors: [],
    obstetricHistory: null,
    openedAt: createdAt,
  });
  const newborn = { sex: 'UNDISCLOSED', birth_weight_g: 2900, apgar_1: 8, apgar_5: 9, notes: '' } as const;
  const delivery = { delivered_at: createdAt, mode: 'VAGINAL', mother_outcome: '', notes: '' } as const;
  openNewbornRecords(world, pregnancy, { ...delivery, newborns: [newborn] });
  return { motherId, childId: tables.newborns.all().at(-1)?.id ?? '' };
}

const linksTo = (childId: string) =>
  world.tables.guardianships
    .where(({ patientId }) => patientId === childId)
    .map(({ guardianUserId, status }) => [guardianUserId, status]);

function register(fullName: string, dateOfBirth: string, guardianUserId: string): void {
  const createdAt = world.clock.now();
  const { id } = openChildRecord(world.tables, { fullName, dateOfBirth, sex: 'FEMALE', createdAt });
  world.tables.guardianships.insert({
    id: seedId(`link ${fullName}`),
    guardianUserId,
    patientId: id,
    relationship: 'LEGAL_GUARDIAN',
    status: 'PENDING',
    rejectionReason: null,
    proofPath: null,
    createdAt,
  });
}

function decideFirst(name: string): void {
  const decision = familyDecisions[name];
  decision?.decide(decision.subjects(world.tables)[0]?.id ?? '', world, {});
}

test('whoever had a child before she had an account acts for her once she has taken over her own record', () => {
  const { motherId, childId } = giveBirth();
  expect(linksTo(childId)).toEqual([]);
  const userId = seedUserId('DOCTOR');
  const claim = { userId, patientId: motherId, status: 'PENDING', reason: null } as const;
  world.tables.majorityClaims.insert({ ...claim, createdAt: world.clock.now() });
  decideFirst('accept_majority_claim');
  expect(linksTo(childId)).toEqual([[userId, 'VERIFIED']]);
});

test('a child who is registered after a birth with a midwife keeps the record from that day, under her name', () => {
  const { childId } = giveBirth();
  const { patients } = world.tables;
  const before = patients.all().length;
  register('Ilunga Aimée', world.clock.today({ years: -2 }), grandmother);
  expect(familyDecisions.link_to_birth_record?.subjects(world.tables), 'born on another day').toEqual([]);
  register('Ilunga Esther', world.clock.today(), grandmother);
  decideFirst('link_to_birth_record');
  expect(linksTo(childId)).toEqual([[grandmother, 'VERIFIED']]);
  expect(patients.get(childId)).toMatchObject({ fullName: 'Ilunga Esther', sex: 'FEMALE' });
  expect(patients.all()).toHaveLength(before + 1);
});

test('a father who registers the child whom the mother has registered shares her record', () => {
  const nathan = seedId('patient Nathan');
  const [father, before] = [seedUserId('PARAMEDIC'), linksTo(nathan)];
  register('Nathan Ilunga', world.tables.patients.mustGet(nathan).dateOfBirth, father);
  decideFirst('link_to_birth_record');
  expect(linksTo(nathan)).toEqual([...before, [father, 'VERIFIED']]);
  expect(world.tables.patients.mustGet(nathan).fullName).toBe('Ilunga Nsimba Nathan');
});

test('what she has noted before she takes over her record stands there as well, and her doctor once', () => {
  const { tables, clock } = world;
  const { motherId } = giveBirth();
  const userId = seedUserId('DOCTOR');
  const own = tables.patients.find((patient) => patient.userId === userId)?.id ?? '';
  tables.allergies.insert({
    patientId: own,
    substance: 'Pénicilline',
    category: 'MEDICATION',
    reaction: null,
    verification: null,
    source: 'PATIENT_REPORTED',
    status: 'ACTIVE',
    enteredByUserId: userId,
    createdAt: clock.now(),
  });
  for (const patientId of [own, motherId]) {
    const care = {
      userId: seedDoctorId('Sarah'),
      role: 'SPECIALIST',
      since: clock.now(),
      endedAt: null,
    } as const;
    tables.careRelations.insert({ patientId, ...care });
  }
  const claim = { userId, patientId: motherId, status: 'PENDING', reason: null } as const;
  tables.majorityClaims.insert({ ...claim, createdAt: clock.now() });
  decideFirst('accept_majority_claim');
  const substances = tables.allergies.where(({ patientId }) => patientId === motherId);
  expect(substances.map(({ substance }) => substance)).toContain('Pénicilline');
  expect(openRelations(tables, motherId, seedDoctorId('Sarah'))).toHaveLength(1);
});

test('a link that was refused, and then asked for again, stays refused when the child comes of age', () => {
  const { tables, clock } = world;
  const birthday = clock.today({ years: -18, days: -1 });
  register('Ilunga David', birthday, grandmother);
  tables.guardianships.update(seedId('link Ilunga David'), { status: 'REJECTED', rejectionReason: 'Flou' });
  const caller = { mustBeSignedIn: () => grandmother } as Caller;
  const rows = familyProcedures.my_represented_patients(undefined, caller, tables, world);
  expect(rows?.find(({ full_name }) => full_name === 'Ilunga David')?.status).toBe('REJECTED');
});
