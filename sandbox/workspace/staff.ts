import type { Tables } from '../tables';

/** Who works in a department. */
export const staffOf = ({ affiliations }: Tables, departmentId: string | null): string[] =>
  affiliations
    .where(
      (each) =>
        each.status === 'CONFIRMED' && each.departmentId !== null && each.departmentId === departmentId,
    )
    .map(({ userId }) => userId);

/** The departments in which somebody works. */
export const departmentsOf = ({ affiliations }: Tables, userId: string | null): string[] =>
  affiliations
    .where((each) => each.status === 'CONFIRMED' && each.userId === userId)
    .flatMap(({ departmentId }) => departmentId ?? []);
