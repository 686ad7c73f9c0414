import type { EngagementStatus } from '../../../contract/facility/staff_declarations';
import { isAtWork, isWithinPeriod } from '../../engine/at_work';
import type { World } from '../../engine/world';
import { leaveWork } from '../../permissions/leave_work';
import type { Tables } from '../../tables';
import type { StaffDeclaration } from './tables';

type Declaration = Readonly<StaffDeclaration>;

/** What the linked person has to do with the facility; nothing once she has declined. */
export function engagementOf({ affiliations }: Tables, { affiliationId }: Declaration) {
  const found = affiliations.get(affiliationId);
  return found && found.status !== 'DECLINED' ? found : undefined;
}

export const linkedUserOf = (tables: Tables, declaration: Declaration): string | null =>
  engagementOf(tables, declaration)?.userId ?? null;

export function engagementStatus(tables: Tables, declaration: Declaration): EngagementStatus | null {
  const status = engagementOf(tables, declaration)?.status;
  return status === 'DECLINED' ? null : (status ?? null);
}

/** The declaration lets her into its department, and nothing else does. */
export function hasClinicalAccess(world: World, declaration: Declaration): boolean {
  const engagement = engagementOf(world.tables, declaration);
  return (
    engagement?.declarationId === declaration.id &&
    engagement.departmentId !== null &&
    isAtWork(world, engagement)
  );
}

const stands = ['PENDING', 'CONFIRMED'];

/** Neither refused nor over. */
export const isOpen = ({ status }: Declaration): boolean => status !== 'REJECTED' && status !== 'ENDED';

/** False when she belongs to the facility by another declaration. */
export function linkAccount(
  { tables, clock }: World,
  declaration: Declaration,
  userId: string,
  status: 'PENDING' | 'CONFIRMED',
): boolean {
  const { id, organisationId, department_id: departmentId, function_title: functionTitle } = declaration;
  const other = tables.staffDeclarations.find(
    (each) =>
      each.id !== id &&
      each.organisationId === organisationId &&
      isOpen(each) &&
      linkedUserOf(tables, each) === userId,
  );
  if (other) return false;
  const standing = tables.affiliations.find(
    (each) =>
      each.organisationId === organisationId && each.userId === userId && stands.includes(each.status),
  );
  if (standing) {
    tables.staffDeclarations.update(id, { affiliationId: standing.id });
    // A colleague of long standing works on as before until the declaration is approved.
    if (standing.status === 'CONFIRMED') return true;
    const hasAsked = standing.initiatedBy === 'PROFESSIONAL';
    const agreed = hasAsked ? 'CONFIRMED' : status;
    tables.affiliations.update(standing.id, { declarationId: id, departmentId, status: agreed });
    return true;
  }
  const engagement = tables.affiliations.insert({
    organisationId,
    userId,
    departmentId,
    functionTitle: functionTitle || null,
    isManager: false,
    status,
    initiatedBy: 'ORGANIZATION',
    declarationId: id,
    createdAt: clock.now(),
  });
  tables.staffDeclarations.update(id, { affiliationId: engagement.id });
  return true;
}

/** A departure ends the work of somebody whom nobody has linked yet too: at one facility her number tells who she is. */
export function linkColleague(world: World, declaration: Declaration): void {
  const { affiliations, professionals } = world.tables;
  const number = declaration.professional_number.toLowerCase();
  if (number === '' || linkedUserOf(world.tables, declaration) !== null) return;
  const works = affiliations.find(
    ({ organisationId, userId, status }) =>
      organisationId === declaration.organisationId &&
      status === 'CONFIRMED' &&
      professionals.get(userId)?.licenseNumber?.toLowerCase() === number,
  );
  if (works) linkAccount(world, declaration, works.userId, 'CONFIRMED');
}

/** Brings what is open to the person in line with her declaration, after any change of it and with its days. */
export function keepAccessCurrent(world: World, declarationId: string): void {
  const { tables, clock } = world;
  const declaration = tables.staffDeclarations.mustGet(declarationId);
  const before = engagementOf(tables, declaration);
  if (!before) return;
  const { status, starts_on: startsOn } = declaration;
  const hasEnded = status === 'ENDED' || status === 'REJECTED';
  const wasApproved = tables.staffAssignments.find((each) => each.declarationId === declarationId);
  // Whoever has worked there before keeps what she has until the first day, and also when a declaration is refused.
  const isDecisive =
    before.declarationId === declarationId ||
    status === 'ENDED' ||
    (status === 'APPROVED' ? (startsOn ?? '') <= clock.latestToday() : wasApproved !== undefined);
  if (!isDecisive) return;
  const after = tables.affiliations.update(before.id, {
    declarationId,
    departmentId: declaration.department_id,
    functionTitle: declaration.function_title || null,
    ...(hasEnded && { status: 'ENDED' }),
  });
  if (after.departmentId !== before.departmentId || !isAtWork(world, after)) leaveWork(world, before);
}

/** The days of an engagement begin and end without anybody doing anything. */
export function followPeriods(world: World): void {
  for (const declaration of world.tables.staffDeclarations.where(({ status }) => status === 'APPROVED')) {
    const engagement = engagementOf(world.tables, declaration);
    const isOther = engagement?.declarationId !== declaration.id;
    if (isOther || !isWithinPeriod(world.clock, declaration)) keepAccessCurrent(world, declaration.id);
  }
}
