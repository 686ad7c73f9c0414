import { expect, test } from 'vitest';
import { Clock } from '../engine/clock';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables } from '../tables';

test('whoever forgets a task hears of it once, and its author later, though nobody opens a list', () => {
  let now = Date.parse('2027-03-02T08:00:00Z');
  const tables = createTables();
  const world = new World(everything, tables, new Clock(() => now), new FileStore(tables));
  const { id } = tables.careTasks.insert({
    patientId: null,
    title: 'Peser la patiente',
    details: '',
    category: 'VITALS',
    priority: 'ROUTINE',
    priorityBasis: '',
    status: 'PLANNED',
    dueAt: world.clock.now({ hours: 1 }),
    assignedUserId: 'nurse',
    assignedDepartmentId: null,
    createdByUserId: 'doctor',
    createdAt: world.clock.now(),
    outcomeNote: null,
    notDoneReason: null,
  });
  const after = (hours: number) => {
    now += hours * 3_600_000;
    everything.goOn(world);
    everything.goOn(world);
    return tables.notifications.all().map(({ userId, titleKey }) => `${userId} ${titleKey}`);
  };
  expect(after(0)).toEqual([]);
  expect(after(2)).toEqual(['nurse notifTaskOverdue']);
  expect(after(2)).toEqual(['nurse notifTaskOverdue', 'doctor notifTaskEscalated']);
  tables.careTasks.update(id, { status: 'DONE' });
  expect(after(24)).toHaveLength(2);
});
