import { isLetIn } from '../engine/caller';
import type { World } from '../engine/world';
import { sharingBed, stayPurpose } from '../permissions/care_of_stays';
import { letIntoRecord } from '../permissions/care_relations';
import type { CareRelation } from '../permissions/tables';

const roles: Record<string, CareRelation['role']> = { NURSE: 'NURSE', MIDWIFE: 'MIDWIFE' };

/** She had taken the access back, and learns that whoever treats her has it again. */
function tellOfReturn(world: World, patientId: string, userId: string): void {
  const { patients, guardianships, profiles, users } = world.tables;
  const patient = patients.mustGet(patientId);
  const guardians = guardianships.where((link) => link.patientId === patientId && link.status === 'VERIFIED');
  const told = patient.userId ? [patient.userId] : guardians.map(({ guardianUserId }) => guardianUserId);
  const text = `${profiles.get(userId)?.fullName}, qui soigne ${patient.fullName} à l'hôpital, a de nouveau accès à son dossier. Vous pouvez le retirer dans « Confidentialité et autorisations ».`;
  for (const id of told) world.sendMail({ to: users.mustGet(id).email, text });
}

/** Lets somebody of the ward into the records of those who lie in that bed, for as long as the stay lasts. */
export function joinCare(world: World, admissionId: string, userId: string): void {
  const { tables, clock } = world;
  const { patientId, admittedAt, careUserIds } = tables.admissions.mustGet(admissionId);
  const { profession = '' } = tables.professionals.get(userId) ?? {};
  const role = roles[profession] ?? 'HOSPITAL_DOCTOR';
  for (const id of sharingBed(tables, patientId)) {
    if (isLetIn(tables, clock, userId, id)) continue;
    const isWithdrawn = tables.consents.find(
      (consent) =>
        consent.patientId === id &&
        consent.granteeUserId === userId &&
        consent.revokedAt !== null &&
        consent.revokedAt >= admittedAt,
    );
    if (isWithdrawn) tellOfReturn(world, id, userId);
    letIntoRecord(world, { patientId: id, userId, role, since: clock.now(), purpose: stayPurpose });
  }
  if (!careUserIds.includes(userId)) {
    tables.admissions.update(admissionId, { careUserIds: [...careUserIds, userId] });
  }
}
