import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { isTakenNow } from '../record/running_treatment';
import { endStay, keepNewborns } from './admissions';

/** Ends what would go on asking something of somebody who has died, and of those who cared for her. */
function endWhatGoesOn(world: World, patientId: string): void {
  const { tables, clock } = world;
  const { medicationPlans, monitoringPlans, measurementAlerts, appointments, careTasks } = tables;
  const at = clock.now();
  const isHers = (row: { patientId: string | null }) => row.patientId === patientId;
  for (const stay of tables.admissions.where((each) => isHers(each) && each.dischargedAt === null)) {
    keepNewborns(world, stay);
    // Nobody is told of a discharge.
    endStay(world, stay.id, {
      status: 'DECEASED',
      note: 'Décès',
      event: "Décès à l'hôpital",
      userId: null,
    });
  }
  for (const { id } of medicationPlans.where((plan) => isHers(plan) && isTakenNow(plan))) {
    medicationPlans.update(id, { status: 'STOPPED' });
  }
  for (const { id } of monitoringPlans.where(isHers)) monitoringPlans.update(id, { reminders: null });
  for (const { id } of measurementAlerts.where((alert) => isHers(alert) && alert.resolvedAt === null)) {
    measurementAlerts.update(id, { resolvedAt: at });
  }
  for (const { id: planId, status } of tables.treatmentPlans.where(isHers)) {
    if (status !== 'COMPLETED') tables.treatmentPlans.update(planId, { status: 'STOPPED' });
    const ahead = tables.treatmentSessions.where(
      (each) => each.planId === planId && each.status === 'SCHEDULED' && each.scheduled_at > at,
    );
    for (const { id } of ahead) tables.treatmentSessions.update(id, { status: 'CANCELLED' });
  }
  const isOver = ['cancelled', 'completed', 'no_show'];
  for (const { id } of appointments.where((each) => isHers(each) && !isOver.includes(each.status))) {
    appointments.update(id, { status: 'cancelled' });
  }
  // Parents mustn't read that a vaccination is coming up.
  const reminders = tables.notifications.where(
    ({ payload, category }) => payload.patient_id === patientId && category === 'VACCINATION_REMINDER',
  );
  for (const { id } of reminders) tables.notifications.remove(id);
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
    title:
      'Note that a patient has died: treatments, appointments, tasks and alerts end, and nothing brings them back',
    subjects: ({ patients }) =>
      patients
        .where(({ hasDied }) => !hasDied)
        .map(({ id, fullName, dateOfBirth, recordNumber }) => ({
          id,
          label: [fullName, dateOfBirth, recordNumber].filter(Boolean).join(', '),
        })),
    fields: { name: "The patient's full name once more" },
    // Nobody can take it back: a line chosen by mistake mustn't be enough.
    decide(id, world, { name = '' }) {
      const { fullName } = world.tables.patients.mustGet(id);
      if (name.trim().toLowerCase() !== fullName.toLowerCase()) throw new Refusal('FIELDS_MISSING');
      world.tables.patients.update(id, { hasDied: true });
      endWhatGoesOn(world, id);
    },
  },
};
