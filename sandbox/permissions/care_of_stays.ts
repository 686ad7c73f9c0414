import { isInForce } from '../engine/in_force';
import type { World } from '../engine/world';
import type { Row, Tables } from '../tables';
import { endCare } from './care_relations';

const isWithin = ({ admittedAt, dischargedAt }: Row<'admissions'>, at: string): boolean =>
  admittedAt <= at && (dischargedAt === null || at < dischargedAt);

/** Where a child was born during a stay, the mother's from then on, also in the hospital that takes both over. */
function staysWithMother(tables: Tables, childId: string): Readonly<Row<'admissions'>>[] {
  const birth = tables.deliveries.get(tables.newborns.get(childId)?.pregnancyId);
  if (!birth) return [];
  const motherId = tables.pregnancies.mustGet(birth.id).patientId;
  const stays: Readonly<Row<'admissions'>>[] = [];
  for (const stay of tables.admissions.where(({ patientId }) => patientId === motherId)) {
    if (isWithin(stay, birth.deliveredAt) || stays.at(-1)?.status === 'TRANSFERRED') stays.push(stay);
  }
  return stays;
}

/** The stays of somebody in a hospital; a child who was born there lies with the mother. */
export const staysOf = (tables: Tables, patientId: string): Readonly<Row<'admissions'>>[] => [
  ...tables.admissions.where((stay) => stay.patientId === patientId),
  ...staysWithMother(tables, patientId),
];

/** Whether others look after somebody in a hospital. */
export const isInHospital = (tables: Tables, patientId: string): boolean =>
  staysOf(tables, patientId).some(({ dischargedAt }) => dischargedAt === null);

/** Who looks after somebody in the hospital where she lies now. */
export const teamOfStay = (tables: Tables, patientId: string): string[] =>
  staysOf(tables, patientId)
    .filter(({ dischargedAt }) => dischargedAt === null)
    .flatMap(({ careUserIds }) => careUserIds);

export const wasInHospital = (tables: Tables, patientId: string, at: string): boolean =>
  staysOf(tables, patientId).some((stay) => isWithin(stay, at));

export const newbornsOf = ({ newborns, pregnancies }: Tables, motherId: string): string[] =>
  newborns
    .where(({ pregnancyId }) => pregnancies.get(pregnancyId)?.patientId === motherId)
    .map(({ id }) => id);

const ownStayOf = ({ admissions }: Tables, patientId: string) =>
  admissions.find((stay) => stay.patientId === patientId && stay.dischargedAt === null);

/** A patient, and her newborns who have no bed of their own. */
export const withNewborns = (tables: Tables, patientId: string): string[] => [
  patientId,
  ...newbornsOf(tables, patientId).filter((id) => !ownStayOf(tables, id)),
];

/** Who lies in one bed of a hospital: a patient, and whom she has had there. */
export const sharingBed = (tables: Tables, patientId: string): string[] =>
  withNewborns(tables, patientId).filter((id) => isInHospital(tables, id));

/** By this the consent is known that a stay has brought, which ends with it. */
export const stayPurpose = 'Hospitalisation en cours';

/** Takes back what the stay alone has opened; whoever was let in otherwise as well stays with the patient. */
export function endCareOfStay(
  world: World,
  { patientId: ofStay, careUserIds }: Pick<Row<'admissions'>, 'patientId' | 'careUserIds'>,
): void {
  const { tables } = world;
  for (const userId of careUserIds) {
    endAccessOfStay(world, ofStay, userId);
    for (const childId of newbornsOf(tables, ofStay)) {
      // Whoever cares for the child in a bed of its own goes on.
      if (!ownStayOf(tables, childId)?.careUserIds.includes(userId)) endAccessOfStay(world, childId, userId);
    }
  }
}

function endAccessOfStay(world: World, patientId: string, userId: string): void {
  const { consents } = world.tables;
  const given = consents.where(
    (consent) =>
      consent.patientId === patientId && consent.granteeUserId === userId && isInForce(consent, world.clock),
  );
  const ofStay = given.filter(({ purpose }) => purpose === stayPurpose);
  if (ofStay.length === 0) return;
  if (ofStay.length === given.length) endCare(world, patientId, userId);
  else for (const { id } of ofStay) consents.update(id, { revokedAt: world.clock.now() });
}
