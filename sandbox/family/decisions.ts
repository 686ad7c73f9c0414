import type { Decision } from '../engine/implementation';
import type { Tables } from '../tables';

const waitingLinks: Decision['subjects'] = ({ guardianships, patients, profiles }) =>
  guardianships
    .where(({ status }) => status === 'PENDING')
    .map(({ id, guardianUserId, patientId }) => ({
      id,
      label: `${profiles.get(guardianUserId)?.fullName}: ${patients.get(patientId)?.fullName}`,
    }));

const waitingClaims: Decision['subjects'] = ({ majorityClaims, patients, profiles }) =>
  majorityClaims
    .where(({ status }) => status === 'PENDING')
    .map(({ id, userId, patientId }) => ({
      id,
      label: `${profiles.get(userId)?.fullName}: ${patients.get(patientId)?.recordNumber}`,
    }));

/** The record changes hands, whole; whatever the account had of its own stays in a record that nobody opens. */
function handOver({ majorityClaims, patients, guardianships }: Tables, claimId: string): string {
  const { userId, patientId } = majorityClaims.mustGet(claimId);
  const earlier = patients.find((patient) => patient.userId === userId);
  if (earlier) patients.update(earlier.id, { userId: null });
  patients.update(patientId, { userId });
  for (const link of guardianships.where((each) => each.patientId === patientId)) {
    guardianships.update(link.id, { status: 'ENDED' });
  }
  majorityClaims.update(claimId, { status: 'ACCEPTED' });
  return userId;
}

const reasonField = { reason: 'Reason' };

export const familyDecisions: Record<string, Decision> = {
  verify_guardian: {
    title: "Verify a child's link",
    subjects: waitingLinks,
    decide: (id, { tables }) => tables.guardianships.update(id, { status: 'VERIFIED' }),
  },
  refuse_guardian: {
    title: "Refuse a child's link",
    subjects: waitingLinks,
    fields: reasonField,
    decide: (id, { tables }, { reason }) =>
      tables.guardianships.update(id, { status: 'REJECTED', rejectionReason: reason || null }),
  },
  accept_majority_claim: {
    title: 'Hand a record over to its owner',
    subjects: waitingClaims,
    decide(id, world) {
      const userId = handOver(world.tables, id);
      world.notify(userId, { category: 'ACCOUNT', titleKey: 'notifMajorityClaimAccepted' });
    },
  },
  refuse_majority_claim: {
    title: 'Refuse to hand a record over',
    subjects: waitingClaims,
    fields: reasonField,
    decide(id, world, { reason }) {
      const { userId } = world.tables.majorityClaims.update(id, {
        status: 'REJECTED',
        reason: reason || null,
      });
      world.notify(userId, { category: 'ACCOUNT', titleKey: 'notifMajorityClaimRejected' });
    },
  },
};
