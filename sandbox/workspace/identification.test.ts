import { expect, test } from 'vitest';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { openNewbornRecords } from '../maternity/newborns';
import { openUnidentifiedRecord } from '../profile/unidentified_record';
import { createTables } from '../tables';
import { admitPatient } from './admissions';
import { identificationDecisions } from './identification';
import { seedWardId } from './ward_seeds';

test('a stay of somebody whom nobody knew goes over into her own record, and her family hears of it', () => {
  const tables = createTables();
  const world = new World(everything, tables, new Clock(), new FileStore(tables));
  everything.sowSeeds(world);
  const opened = openUnidentifiedRecord(tables, world.clock.now(), 'Grâce');
  const stay = admitPatient(world, {
    patientId: opened.id,
    departmentId: seedWardId,
    reason: 'Accouchement',
  });
  const own = tables.patients.mustGet(seedId('patient PATIENT'));
  const told = () =>
    tables.notifications.where(({ titleKey }) => titleKey === 'notifHospitalAdmission').length;
  const before = told();
  const join = (record_number: string) =>
    identificationDecisions.identify_patient?.decide(opened.id, world, { record_number });

  expect(() => join('TVL-1')).toThrow('FIELDS_MISSING');
  expect(() => join(opened.recordNumber)).toThrow('FIELDS_MISSING');
  join(own.recordNumber);
  expect(tables.admissions.get(stay.id)?.patientId).toBe(own.id);
  expect(tables.hospitalStays.get(stay.id)?.patientId).toBe(own.id);
  expect(tables.patients.get(opened.id)).toBeUndefined();
  expect(told()).toBe(before + 1);
});

test('whom she has had there is hers, and ends the pregnancy that her midwife follows', () => {
  const tables = createTables();
  const world = new World(everything, tables, new Clock(), new FileStore(tables));
  everything.sowSeeds(world);
  const own = tables.patients.mustGet(seedId('patient PATIENT'));
  const followed = tables.pregnancies.update(seedId('pregnancy Astrid'), { patientId: own.id });
  const opened = openUnidentifiedRecord(tables, world.clock.now());
  const there = tables.pregnancies.insert({
    ...followed,
    id: crypto.randomUUID(),
    patientId: opened.id,
    openedAt: world.clock.now(),
    status: 'DELIVERED',
  });
  openNewbornRecords(world, there, {
    delivered_at: world.clock.now(),
    mode: 'VAGINAL',
    mother_outcome: '',
    notes: '',
    newborns: [{ sex: 'FEMALE', birth_weight_g: 3100, apgar_1: 8, apgar_5: 9, notes: '' }],
  });
  identificationDecisions.identify_patient?.decide(opened.id, world, { record_number: own.recordNumber });

  const ofHer = tables.pregnancies.where(({ patientId }) => patientId === own.id);
  expect(ofHer).toMatchObject([{ id: followed.id, status: 'DELIVERED' }]);
  const [child] = tables.newborns.where(({ pregnancyId }) => pregnancyId === followed.id);
  expect(tables.patients.get(child?.id)?.fullName).toBe(`Nouveau-né de ${own.fullName}`);
  const link = { patientId: child?.id, guardianUserId: own.userId, status: 'VERIFIED' };
  expect(tables.guardianships.all()).toContainEqual(expect.objectContaining(link));
});
