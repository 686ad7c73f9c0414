import { expect, test } from 'vitest';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables } from '../tables';
import { deathDecisions } from './death';

test('nobody is asked for anything any more for somebody who has died', () => {
  const tables = createTables();
  let now = Date.parse('2026-03-02T10:00:00Z');
  const world = new World(everything, tables, new Clock(() => now), new FileStore(tables));
  everything.sowSeeds(world);
  const patientId = seedId('patient PATIENT');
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
  const isHers = (row: { patientId: string | null }) => row.patientId === patientId;
  const open = tables.appointments.where(
    (each) => isHers(each) && ['requested', 'pending', 'accepted', 'confirmed'].includes(each.status),
  );
  expect(open).toEqual([]);
  expect(tables.careTasks.where(isHers).filter(({ status }) => status === 'PLANNED')).toEqual([]);
});
