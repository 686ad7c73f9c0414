import { isInForce } from '../engine/in_force';
import type { World } from '../engine/world';
import type { Row, Tables } from '../tables';
import { endCare } from './care_relations';

/** Whether somebody lies in a hospital, where others look after her. */
export const isInHospital = ({ admissions }: Tables, patientId: string): boolean =>
  admissions.find((stay) => stay.patientId === patientId && stay.dischargedAt === null) !== undefined;

/** By this the consent is known that a stay has brought, which ends with it. */
export const stayPurpose = 'Hospitalisation en cours';

/**
 * Takes back what the stay alone has opened; whoever was let in otherwise as well stays with the patient. A newborn goes
 * home with the mother, unless the child lies there too.
 */
export function endCareOfStay(
  world: World,
  { patientId, careUserIds }: Pick<Row<'admissions'>, 'patientId' | 'careUserIds'>,
): void {
  const { consents, newborns, pregnancies } = world.tables;
  const children = newborns.where(
    ({ id, pregnancyId }) =>
      pregnancies.get(pregnancyId)?.patientId === patientId && !isInHospital(world.tables, id),
  );
  for (const { id } of children) endCareOfStay(world, { patientId: id, careUserIds });
  for (const userId of careUserIds) {
    const given = consents.where(
      (consent) =>
        consent.patientId === patientId &&
        consent.granteeUserId === userId &&
        isInForce(consent, world.clock),
    );
    const ofStay = given.filter(({ purpose }) => purpose === stayPurpose);
    if (ofStay.length === 0) continue;
    if (ofStay.length === given.length) endCare(world, patientId, userId);
    else for (const { id } of ofStay) consents.update(id, { revokedAt: world.clock.now() });
  }
}
