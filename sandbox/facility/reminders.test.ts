import { expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables } from '../tables';
import { seedHospitalId } from '../workspace/ward_seeds';
import { remindManagers } from './reminders';

test('managers hear once of whom they expect today and of a paper that ends, and never at night', () => {
  let now = Date.parse('2026-03-02T03:00:00Z');
  const tables = createTables();
  const world = new World(everything, tables, new Clock(() => now), new FileStore(tables));
  everything.sowSeeds(world);
  const heard = (userId: string) =>
    tables.notifications
      .where((line) => line.userId === userId && line.payload.org_id === seedHospitalId)
      .map(({ titleKey }) => titleKey)
      .sort();
  const after = (hours: number) => {
    now += hours * 3_600_000;
    remindManagers(world);
    remindManagers(world);
    return heard(seedUserId('HOSPITAL'));
  };
  expect(after(0)).toEqual([]);
  const both = ['notifFacilityDocExpiring', 'notifPlannedAdmissionsToday'];
  expect(after(4)).toEqual(both);
  expect(heard(seedId('user nurse Pascaline'))).toEqual(both);
  expect(after(24)).toEqual(both);
  // 29 days before its end the paper is spoken of again.
  expect(after(24 * 15)).toEqual(['notifFacilityDocExpiring', ...both]);
});
