import { renewalGrace } from '../../contract/facility/staff';
import type { Row, Tables } from '../tables';
import type { Clock } from './clock';
import type { World } from './world';

type Affiliation = Row<'affiliations'>;
type Now = Pick<World, 'tables' | 'clock'>;

const declarationOf = ({ staffDeclarations }: Tables, { declarationId }: Affiliation) =>
  staffDeclarations.get(declarationId);

/** Its last day has passed, and so have those in which the facility could still renew it. */
export const isPeriodOver = (clock: Clock, { ends_on }: Pick<Row<'staffDeclarations'>, 'ends_on'>): boolean =>
  ends_on !== null && ends_on < clock.today({ days: -renewalGrace });

/** The days that the facility has agreed, and some more in which it can still renew them. */
export const isWithinPeriod = (
  clock: Clock,
  period: Pick<Row<'staffDeclarations'>, 'starts_on' | 'ends_on'>,
): boolean => (period.starts_on ?? '') <= clock.latestToday() && !isPeriodOver(clock, period);

/** Her qualification is verified, and she can open her account. */
export const mayWork = (
  { professionals, profiles, users }: Pick<Tables, 'professionals' | 'profiles' | 'users'>,
  userId: string | null,
): boolean =>
  professionals.get(userId)?.status === 'VERIFIED' &&
  profiles.get(userId)?.status === 'ACTIVE' &&
  users.get(userId)?.isBanned !== true;

/** Both sides say that she belongs to the organisation, and it hasn't suspended her. */
export const isEngaged = (tables: Tables, affiliation: Affiliation): boolean =>
  affiliation.status === 'CONFIRMED' && declarationOf(tables, affiliation)?.status !== 'SUSPENDED';

/**
 * Whether her work there opens anything to her. Whoever has been declared must be
 * approved for these days, and trainees work under somebody else's eyes.
 */
export function isAtWork({ tables, clock }: Now, affiliation: Affiliation): boolean {
  if (affiliation.status !== 'CONFIRMED') return false;
  if (!mayWork(tables, affiliation.userId)) return false;
  const declaration = declarationOf(tables, affiliation);
  if (!declaration) return true;
  return declaration.status === 'APPROVED' && !declaration.inTraining && isWithinPeriod(clock, declaration);
}

/** Whoever works in a department; its head does so too, wherever else in the house. */
const worksIn = ({ id, organisationId, headUserId }: Row<'departments'>, affiliation: Affiliation): boolean =>
  affiliation.departmentId === id ||
  (affiliation.organisationId === organisationId && affiliation.userId === headUserId);

export function staffOf(now: Now, departmentId: string | null): string[] {
  const department = now.tables.departments.get(departmentId);
  if (!department) return [];
  const staff = now.tables.affiliations.where((each) => worksIn(department, each) && isAtWork(now, each));
  return [...new Set(staff.map(({ userId }) => userId))];
}

/** The departments in which somebody works. */
export function departmentsOf(now: Now, userId: string | null): string[] {
  const work = now.tables.affiliations.where((each) => each.userId === userId && isAtWork(now, each));
  return now.tables.departments
    .where((department) => work.some((each) => worksIn(department, each)))
    .map(({ id }) => id);
}
