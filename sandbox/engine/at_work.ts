import type { Row, Tables } from '../tables';

type Affiliation = Row<'affiliations'>;

const declarationOf = ({ staffDeclarations }: Tables, { declarationId }: Affiliation) =>
  staffDeclarations.get(declarationId);

/** Both sides say that she belongs to the organisation, and it hasn't suspended her. */
export const isEngaged = (tables: Tables, affiliation: Affiliation): boolean =>
  affiliation.status === 'CONFIRMED' && declarationOf(tables, affiliation)?.status !== 'SUSPENDED';

/**
 * Whether her work there opens anything to her. Whoever has been declared must be approved and have a verified
 * qualification, and trainees work under somebody else's eyes.
 */
export function isAtWork(tables: Tables, affiliation: Affiliation): boolean {
  if (affiliation.status !== 'CONFIRMED') return false;
  const declaration = declarationOf(tables, affiliation);
  if (!declaration) return true;
  return (
    declaration.status === 'APPROVED' &&
    !declaration.inTraining &&
    tables.professionals.get(affiliation.userId)?.status === 'VERIFIED'
  );
}
