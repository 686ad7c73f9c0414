import { expect, test } from 'vitest';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables } from '../tables';
import { admitPatient } from './admissions';
import { deathDecisions } from './death';
import { seedWardId, wardDoctorId } from './ward_seeds';

const patientId = seedId('patient PATIENT');
const isHers = (row: { patientId: string | null }) => row.patientId === patientId;

function sownWorld(clock: () => number): World {
  const tables = createTables();
  const world = new World(everything, tables, new Clock(clock), new FileStore(tables));
  everything.sowSeeds(world);
  return world;
}

test('nobody is asked for anything any more for somebody who has died', () => {
  let now = Date.parse('2026-03-02T10:00:00Z');
  const world = sownWorld(() => now);
  const { tables } = world;
  const toldWithin = (days: number) => {
    const before = tables.notifications.all().length;
    for (let hour = 0; hour < days * 24; hour++) {
      now += 3_600_000;
      everything.goOn(world);
    }
    const told = tables.notifications.all().slice(before);
    return told.filter(({ payload }) => payload.patient_id === patientId).map(({ titleKey }) => titleKey);
  };
  expect(toldWithin(1)).toContain('notifDoseReminder');
  const noteDeath = (name: string) => deathDecisions.note_death?.decide(patientId, world, { name });
  expect(() => noteDeath('Nsimba Makiese')).toThrow('FIELDS_MISSING');
  noteDeath('Nsimba Makiese Grâce');
  expect(toldWithin(5)).toEqual([]);
  const open = tables.appointments.where(
    (each) => isHers(each) && ['requested', 'pending', 'accepted', 'confirmed'].includes(each.status),
  );
  expect(open).toEqual([]);
  expect(tables.careTasks.where(isHers).filter(({ status }) => status === 'PLANNED')).toEqual([]);
});

test('a ward goes on caring for the child of a mother who has died there, and her family reads of no discharge', () => {
  const world = sownWorld(() => Date.parse('2026-03-02T10:00:00Z'));
  const { tables, clock } = world;
  const stay = admitPatient(world, { patientId, departmentId: seedWardId, reason: 'Accouchement' });
  tables.admissions.update(stay.id, { careUserIds: [wardDoctorId] });
  const { id: pregnancyId } = tables.pregnancies.insert({
    ...tables.pregnancies.mustGet(seedId('pregnancy Astrid')),
    id: crypto.randomUUID(),
    patientId,
    status: 'DELIVERED',
  });
  tables.deliveries.insert({
    id: pregnancyId,
    deliveredAt: clock.now(),
    mode: 'VAGINAL',
    attendantUserId: wardDoctorId,
    motherOutcome: null,
    notes: null,
  });
  const childId = seedId('patient Daniella');
  tables.newborns.insert({ id: childId, pregnancyId });
  deathDecisions.note_death?.decide(patientId, world, { name: 'Nsimba Makiese Grâce' });
  const onWard = tables.admissions.where(({ dischargedAt }) => dischargedAt === null);
  expect(onWard.filter(isHers)).toEqual([]);
  expect(onWard).toContainEqual(
    expect.objectContaining({ patientId: childId, departmentId: seedWardId, careUserIds: [wardDoctorId] }),
  );
  expect(tables.notifications.where(({ titleKey }) => titleKey === 'notifHospitalDischarge')).toEqual([]);
});
