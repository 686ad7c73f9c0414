import { mayWork } from '../engine/at_work';
import type { World } from '../engine/world';
import { standing } from './free_slots';

/** In hours. An approval that has expired may be renewed before the appointments that are further away. */
const warning = 24;

/** Nobody sets out for a professional who may not work any more. */
export function cancelWithoutApproval(world: World): void {
  const { appointments } = world.tables;
  const [now, tomorrow] = [world.clock.now(), world.clock.now({ hours: warning })];
  const isNext = (startsAt: string) => startsAt > now && startsAt <= tomorrow;
  for (const { id, patientId, practitionerUserId, status, startsAt } of appointments.all()) {
    if (!isNext(startsAt) || !standing.includes(status)) continue;
    if (mayWork(world.tables, practitionerUserId)) continue;
    appointments.update(id, { status: 'cancelled' });
    world.notifySideOf(patientId, {
      category: 'APPOINTMENT_DECLINED',
      titleKey: 'notifAppointmentDeclined',
    });
  }
}
