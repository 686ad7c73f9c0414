import { endSessions } from '../engine/auth/sessions';
import type { World } from '../engine/world';
import { endCare } from '../permissions/care_relations';

const isOver = ['cancelled', 'completed', 'no_show'];

/**
 * Closes an account for good. What was written about care has to be kept; but nobody reads it by her consent any more,
 * nobody waits for her, and her address is free for another account.
 */
export function closeAccount(world: World, userId: string): void {
  const { tables, clock } = world;
  const { users, patients, appointments, careRelations, organisations } = tables;
  const record = patients.find((patient) => patient.userId === userId);
  if (record) {
    const isHers = ({ patientId }: { patientId: string }) => patientId === record.id;
    for (const relation of careRelations.where(isHers)) endCare(world, record.id, relation.userId);
    const ahead = appointments.where((each) => isHers(each) && each.startsAt > clock.now());
    for (const { id, status } of ahead) {
      if (!isOver.includes(status)) appointments.update(id, { status: 'cancelled' });
    }
  }
  for (const { id } of organisations.where(({ ownerUserId }) => ownerUserId === userId)) {
    organisations.update(id, { status: 'SUSPENDED' });
  }
  endSessions(world, (session) => session.userId === userId);
  users.update(userId, { email: `${userId}@closed.invalid`, newEmail: null, isBanned: true });
}
