import { closesAfter } from '../../contract/appointments';
import { mayWork } from '../engine/at_work';
import type { World } from '../engine/world';
import { standing } from './free_slots';

/** In hours. An approval that has expired may be renewed before the appointments that are further away. */
const warning = 24;

/** Nobody sets out for a professional who may not work any more. */
export function cancelWithoutApproval(world: World): void {
  const { appointments, users } = world.tables;
  const missed = new Set<string>();
  // Whoever has come in time waits already.
  const opened = world.clock.now({ minutes: -closesAfter });
  const tomorrow = world.clock.now({ hours: warning });
  const isNext = (startsAt: string) => startsAt > opened && startsAt <= tomorrow;
  for (const { id, patientId, practitionerUserId, status, startsAt, startedAt } of appointments.all()) {
    if (startedAt !== null || !isNext(startsAt) || !standing.includes(status)) continue;
    if (mayWork(world.tables, practitionerUserId)) continue;
    appointments.update(id, { status: 'cancelled' });
    missed.add(practitionerUserId);
    world.notifySideOf(patientId, {
      category: 'APPOINTMENT_DECLINED',
      titleKey: 'notifAppointmentDeclined',
    });
  }
  // Her agenda is closed to her.
  for (const userId of missed) {
    world.sendMail({
      to: users.mustGet(userId).email,
      text: "Vous ne pouvez pas travailler sur Tuvela pour le moment : vos rendez-vous d'ici demain sont annulés.",
    });
  }
}
