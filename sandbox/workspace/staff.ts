import { isAtWork } from '../engine/at_work';
import type { Tables } from '../tables';

/** Who works in a department. */
export const staffOf = (tables: Tables, departmentId: string | null): string[] =>
  tables.affiliations
    .where(
      (each) => each.departmentId !== null && each.departmentId === departmentId && isAtWork(tables, each),
    )
    .map(({ userId }) => userId);

/** The departments in which somebody works. */
export const departmentsOf = (tables: Tables, userId: string | null): string[] =>
  tables.affiliations
    .where((each) => each.userId === userId && isAtWork(tables, each))
    .flatMap(({ departmentId }) => departmentId ?? []);
