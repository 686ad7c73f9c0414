import type { Decision } from '../engine/implementation';
import type { World } from '../engine/world';
import type { FollowRequest } from './tables';

const waiting: Decision['subjects'] = ({ followRequests, profiles, patients }) =>
  followRequests
    .where(({ status }) => status === 'PENDING')
    .map(({ id, doctorUserId, patientId }) => ({
      id,
      label: `${profiles.get(doctorUserId)?.fullName}: ${patients.get(patientId)?.fullName}`,
    }));

const roles = {
  GENERAL: 'GENERAL_DOCTOR',
  PRIVATE: 'PRIVATE_DOCTOR',
  SPECIALIST: 'SPECIALIST',
  CONSULTANT: 'SPECIALIST',
} as const;

/** Tells whoever acts for the patient. */
function tellAnswer({ patientId }: FollowRequest, world: World, isAccepted: boolean): void {
  const { patients, guardianships } = world.tables;
  const guardians = guardianships.where((link) => link.patientId === patientId && link.status === 'VERIFIED');
  for (const userId of [patients.get(patientId)?.userId, ...guardians.map((link) => link.guardianUserId)]) {
    if (!userId) continue;
    const titleKey = isAccepted ? 'notifFollowAccepted' : 'notifFollowDeclined';
    world.notify(userId, { category: 'FOLLOW_REQUEST_ANSWERED', titleKey });
  }
}

/** What doctors answer to those who ask them to follow somebody. */
export const careTeamDecisions: Record<string, Decision> = {
  accept_follow: {
    title: 'Accept, as the doctor, to follow a patient',
    subjects: waiting,
    decide(id, world) {
      const request = world.tables.followRequests.update(id, { status: 'ACCEPTED' });
      world.tables.careRelations.insert({
        patientId: request.patientId,
        userId: request.doctorUserId,
        role: roles[request.kind],
        since: world.clock.now(),
        endedAt: null,
      });
      tellAnswer(request, world, true);
    },
  },
  decline_follow: {
    title: 'Decline, as the doctor, to follow a patient',
    subjects: waiting,
    fields: { reason: 'Reason' },
    decide(id, world, { reason }) {
      const request = world.tables.followRequests.update(id, { status: 'DECLINED', reason: reason || null });
      tellAnswer(request, world, false);
    },
  },
};
