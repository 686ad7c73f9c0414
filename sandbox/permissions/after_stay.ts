import { departmentsOf } from '../engine/at_work';
import { isLetIn } from '../engine/caller';
import type { World } from '../engine/world';
import type { Row, Tables } from '../tables';
import { stayPurpose, staysOf } from './care_of_stays';
import { endCare, letIntoRecord, openRelations } from './care_relations';

/** By this the consent is known with which somebody follows up a dangerous result of a stay that has ended. */
const afterStayPurpose = 'Résultat critique après la sortie';

/** In days after the result was acknowledged: so long she can write to the patient, and read what comes back. */
const answersAfter = 1;

const lastConsentOf = ({ consents }: Tables, patientId: string, userId: string) =>
  consents.where((each) => each.patientId === patientId && each.granteeUserId === userId).at(-1);

/** Nobody has shut her out: her access has ended with a stay in a house where she still works. */
function wasClosedByDischarge(world: World, patientId: string, userId: string): boolean {
  const { tables } = world;
  const last = lastConsentOf(tables, patientId, userId);
  if (last?.purpose !== stayPurpose && last?.purpose !== afterStayPurpose) return false;
  const houseOf = (departmentId: string) => tables.departments.get(departmentId)?.organisationId;
  const houses = departmentsOf(world, userId).map(houseOf);
  const hasEndedIt = ({ dischargedAt, careUserIds, departmentId }: Readonly<Row<'admissions'>>) =>
    dischargedAt !== null &&
    careUserIds.includes(userId) &&
    houses.includes(houseOf(departmentId)) &&
    (last.purpose === afterStayPurpose
      ? last.revokedAt === null
      : last.createdAt <= dischargedAt && last.revokedAt !== null && last.revokedAt >= dischargedAt);
  return staysOf(tables, patientId).some(hasEndedIt);
}

/** The record opens again to somebody for whom a dangerous result waits that came after the patient had left. */
export function openAfterStay(world: World, patientId: string, userId: string): void {
  const { tables, clock } = world;
  if (isLetIn(tables, clock, userId, patientId) || !wasClosedByDischarge(world, patientId, userId)) return;
  const earlier = tables.careRelations.where(
    (each) => each.patientId === patientId && each.userId === userId,
  );
  letIntoRecord(world, {
    patientId,
    userId,
    role: earlier.at(-1)?.role ?? 'HOSPITAL_DOCTOR',
    since: clock.now(),
    purpose: afterStayPurpose,
    isGivenByHer: false,
  });
}

/** Closes it once nothing waits any more, and a day later what is written between the two. */
export function closeAfterStay(
  world: World,
  isAwaited: (consent: Pick<Row<'consents'>, 'patientId' | 'granteeUserId'>) => boolean,
): void {
  const { tables, clock } = world;
  const given = tables.consents.where(
    ({ purpose, revokedAt }) => purpose === afterStayPurpose && revokedAt === null,
  );
  for (const consent of given) {
    const { id, patientId, granteeUserId: userId, expiresAt } = consent;
    if (expiresAt === null) {
      if (!isAwaited(consent)) tables.consents.update(id, { expiresAt: clock.now() });
    } else if (
      expiresAt <= clock.now({ days: -answersAfter }) &&
      lastConsentOf(tables, patientId, userId)?.id === id
    ) {
      endCare(world, patientId, userId);
    }
  }
}

/** Whoever has just taken note of such a result still reaches the patient, whose record she no longer sees. */
export function mayWriteAfterStay(tables: Tables, patientId: string, userId: string): boolean {
  const last = lastConsentOf(tables, patientId, userId);
  return (
    last?.purpose === afterStayPurpose &&
    last.revokedAt === null &&
    openRelations(tables, patientId, userId).length > 0
  );
}
