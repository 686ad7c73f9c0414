import type { Decision } from '../engine/implementation';
import type { World } from '../engine/world';
import { isTakenNow } from './running_treatment';

/** Ends what would go on asking something of somebody who has died, and of those who cared for her. */
function endWhatGoesOn({ tables, clock }: World, patientId: string): void {
  const { medicationPlans, monitoringPlans, measurementAlerts, appointments, careTasks } = tables;
  const at = clock.now();
  const isHers = (row: { patientId: string | null }) => row.patientId === patientId;
  for (const { id } of medicationPlans.where((plan) => isHers(plan) && isTakenNow(plan))) {
    medicationPlans.update(id, { status: 'STOPPED' });
  }
  for (const { id } of monitoringPlans.where(isHers)) monitoringPlans.update(id, { reminders: null });
  for (const { id } of measurementAlerts.where((alert) => isHers(alert) && alert.resolvedAt === null)) {
    measurementAlerts.update(id, { resolvedAt: at });
  }
  const isOver = ['cancelled', 'completed', 'no_show'];
  for (const { id } of appointments.where((each) => isHers(each) && !isOver.includes(each.status))) {
    appointments.update(id, { status: 'cancelled' });
  }
  const toDo = ['PLANNED', 'IN_PROGRESS'];
  for (const { id: taskId } of careTasks.where((task) => isHers(task) && toDo.includes(task.status))) {
    const note = 'Décès du patient';
    careTasks.update(taskId, { status: 'CANCELLED', notDoneReason: note });
    tables.careTaskEvents.insert({
      taskId,
      action: 'STATUS',
      toStatus: 'CANCELLED',
      userId: null,
      note,
      at,
    });
  }
}

export const deathDecisions: Record<string, Decision> = {
  note_death: {
    title: 'Note that a patient has died',
    subjects: ({ patients }) =>
      patients.where(({ hasDied }) => !hasDied).map(({ id, fullName }) => ({ id, label: fullName })),
    decide(id, world) {
      world.tables.patients.update(id, { hasDied: true });
      endWhatGoesOn(world, id);
    },
  },
};
