import { expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { Clock } from '../engine/clock';
import { addDays } from '../engine/days';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables } from '../tables';
import { tellWhatComesDue } from './coming_due';

test('parents hear once of a vaccination that is near or late and of the coming of age, but not of a child who has died', () => {
  const tables = createTables();
  let now = Date.parse('2026-03-02T10:00:00Z');
  const world = new World(everything, tables, new Clock(() => now), new FileStore(tables));
  everything.sowSeeds(world);
  const [daniella, nathan] = ['Daniella', 'Nathan'].map((name) => seedId(`patient ${name}`));
  const toldAfter = (days: number) => {
    now += days * 86_400_000;
    const before = tables.notifications.all().length;
    for (const _ of [1, 2]) tellWhatComesDue(world);
    return tables.notifications
      .all()
      .slice(before)
      .filter(({ userId }) => userId === seedUserId('PATIENT'))
      .map(({ titleKey, payload }) => [titleKey, payload.patient_id]);
  };
  expect(toldAfter(0), 'what was due before').toEqual([]);
  // Her second dose against measles is planned at fifteen months.
  expect(toldAfter(150)).toContainEqual(['notifVaccinationUpcoming', daniella]);
  expect(toldAfter(60)).toEqual([['notifVaccinationOverdue', daniella]]);

  tables.patients.update(nathan ?? '', { dateOfBirth: addDays(world.clock.today({ years: -18 }), 20) });
  tables.patients.update(daniella ?? '', { hasDied: true });
  expect(toldAfter(1)).toEqual([['notifMinorMajority', nathan]]);
  expect(toldAfter(300)).toEqual([]);
});
