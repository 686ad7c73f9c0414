import type { Decision } from '../engine/implementation';
import type { World } from '../engine/world';
import { returnRecord } from '../profile/joined_records';
import { linkToMother } from '../profile/parent';
import type { Row, Tables } from '../tables';

const waitingLinks: Decision['subjects'] = ({ guardianships, patients, profiles }) =>
  guardianships
    .where(({ status }) => status === 'PENDING')
    .map(({ id, guardianUserId, patientId }) => ({
      id,
      label: `${profiles.get(guardianUserId)?.fullName}: ${patients.get(patientId)?.fullName}`,
    }));

/**
 * Whoever was born with a midwife of Tuvela has a record already, by whatever name she is registered later, and so has
 * whom another of her family has registered. In a second one her vaccines and allergies would be missing.
 */
const earlierRecords = (
  { newborns, patients, guardianships }: Tables,
  { id: registeredId, dateOfBirth }: Readonly<Row<'patients'>>,
) =>
  patients.where(
    (patient) =>
      patient.id !== registeredId &&
      patient.dateOfBirth === dateOfBirth &&
      (newborns.get(patient.id) !== undefined ||
        guardianships.find((link) => link.patientId === patient.id && link.status === 'VERIFIED') !==
          undefined),
  );

/** The links that wait, each with the records that the child's paper may be about. */
const linksWithRecord: Decision['subjects'] = (tables) =>
  waitingLinks(tables).flatMap(({ id, label }) => {
    const registered = tables.patients.mustGet(tables.guardianships.mustGet(id).patientId);
    return earlierRecords(tables, registered).map((child) => ({
      id: `${id} ${child.id}`,
      label: `${label} is ${child.fullName}, ${child.recordNumber}`,
    }));
  });

/** Nobody could open the record of a waiting link: it holds no more than a name, which a newborn may still lack. */
function joinRecords({ guardianships, patients }: Tables, linkId: string, childId: string): void {
  const { guardianUserId, patientId } = guardianships.mustGet(linkId);
  const { fullName, sex } = patients.mustGet(patientId);
  const child = patients.mustGet(childId);
  if (child.fullName.startsWith('Nouveau-né')) patients.update(childId, { fullName });
  if (child.sex === 'UNDISCLOSED') patients.update(childId, { sex });
  const known = guardianships.find(
    (link) => link.guardianUserId === guardianUserId && link.patientId === childId,
  );
  if (known) guardianships.remove(linkId);
  guardianships.update(known?.id ?? linkId, { patientId: childId, status: 'VERIFIED' });
  patients.remove(patientId);
}

const waitingClaims: Decision['subjects'] = ({ majorityClaims, patients, profiles }) =>
  majorityClaims
    .where(({ status }) => status === 'PENDING')
    .map(({ id, userId, patientId }) => ({
      id,
      label: `${profiles.get(userId)?.fullName}: ${patients.get(patientId)?.recordNumber}`,
    }));

/** The record changes hands, whole, with whatever the account had of its own. */
function handOver({ tables, clock }: World, claimId: string): string {
  const { majorityClaims, guardianships, pregnancies, newborns } = tables;
  const { userId, patientId } = majorityClaims.mustGet(claimId);
  returnRecord(tables, userId, patientId);
  for (const link of guardianships.where((each) => each.patientId === patientId)) {
    guardianships.update(link.id, { status: 'ENDED' });
  }
  // Some have become mothers before they had an account.
  for (const { id, pregnancyId } of newborns.all()) {
    if (pregnancies.get(pregnancyId)?.patientId === patientId) linkToMother(tables, userId, id, clock.now());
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
  link_to_birth_record: {
    title: "Verify a child's link, with the record that the child has already",
    subjects: linksWithRecord,
    decide(id, { tables }) {
      const [linkId = '', childId = ''] = id.split(' ');
      joinRecords(tables, linkId, childId);
    },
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
    // What one of two twins has taken over can't go to the other one as well.
    subjects: (tables) =>
      waitingClaims(tables).filter(
        ({ id }) => tables.patients.get(tables.majorityClaims.mustGet(id).patientId)?.userId === null,
      ),
    decide(id, world) {
      const userId = handOver(world, id);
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
