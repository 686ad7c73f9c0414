import type { Tables } from '../tables';

/** Whoever decides for an organisation: its owner, and those who manage it with her. */
export function managersOf({ organisations, affiliations }: Tables, organisationId: string): string[] {
  const managers = affiliations.where(
    (each) => each.organisationId === organisationId && each.isManager && each.status === 'CONFIRMED',
  );
  const { ownerUserId } = organisations.mustGet(organisationId);
  return [...new Set([...(ownerUserId ? [ownerUserId] : []), ...managers.map(({ userId }) => userId)])];
}
