import { staffOf } from '../engine/at_work';
import type { World } from '../engine/world';

/** Tasks that nobody does any more wait for whoever works in a department, who hears of it once. */
export function handOverTasks(world: World, tasks: readonly { id: string; departmentId: string }[]): void {
  const { tables, clock } = world;
  for (const { id: taskId, departmentId: assignedDepartmentId } of tasks) {
    tables.careTasks.update(taskId, { assignedUserId: null, assignedDepartmentId, status: 'PLANNED' });
    const nobody = { userId: null, toStatus: null, note: null };
    tables.careTaskEvents.insert({ taskId, action: 'REASSIGNED', ...nobody, at: clock.now() });
  }
  const departments = new Set(tasks.map(({ departmentId }) => departmentId));
  for (const userId of new Set([...departments].flatMap((id) => staffOf(world, id)))) {
    world.notify(userId, { category: 'CARE_TASK', titleKey: 'notifTaskAssigned' });
  }
}
