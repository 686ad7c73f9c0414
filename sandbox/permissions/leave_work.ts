import { departmentsOf, isAtWork } from '../engine/at_work';
import type { World } from '../engine/world';
import type { Row } from '../tables';
import { endCareOfStay } from './care_of_stays';
import { handOverTasks } from './hand_over_tasks';

/**
 * After somebody's work at an organisation has ended or gone on in another department: the records are closed that a stay
 * had opened to her there, wherever the patient lies by now, her tasks go back to the department, and a service that she
 * has led has no head.
 */
export function leaveWork(world: World, left: Row<'affiliations'>): void {
  const { tables } = world;
  const { userId, organisationId } = left;
  const present = departmentsOf(world, userId);
  const hasLeft = (departmentId: string | null): boolean =>
    departmentId !== null &&
    tables.departments.get(departmentId)?.organisationId === organisationId &&
    !present.includes(departmentId);
  const stays = tables.admissions.where((stay) => stay.dischargedAt === null && hasLeft(stay.departmentId));
  for (const { patientId, careUserIds } of stays) {
    if (careUserIds.includes(userId)) endCareOfStay(world, { patientId, careUserIds: [userId] });
  }

  if (tables.affiliations.get(left.id)?.status === 'ENDED') {
    const led = tables.departments.where(
      (each) => each.organisationId === organisationId && each.headUserId === userId,
    );
    for (const { id } of led) tables.departments.update(id, { headUserId: null });
  }

  const isColleague = (authorId: string) =>
    authorId !== userId &&
    tables.affiliations.find(
      (each) => each.organisationId === organisationId && each.userId === authorId && isAtWork(world, each),
    ) !== undefined;
  const open = tables.careTasks.where(
    (task) => task.assignedUserId === userId && (task.status === 'PLANNED' || task.status === 'IN_PROGRESS'),
  );
  const tasks = open.flatMap(({ id, patientId, assignedDepartmentId, createdByUserId }) => {
    const departmentId =
      assignedDepartmentId ??
      stays.find((stay) => stay.patientId === patientId)?.departmentId ??
      (isColleague(createdByUserId) ? left.departmentId : null);
    return departmentId !== null && hasLeft(departmentId) ? { id, departmentId } : [];
  });
  handOverTasks(world, tasks);
}
