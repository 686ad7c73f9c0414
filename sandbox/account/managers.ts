import { isEngaged } from '../engine/at_work';
import type { Tables } from '../tables';

/** Whoever decides for an organisation: its owner, and those who manage it with her. */
export function managersOf(tables: Tables, organisationId: string): string[] {
  const managers = tables.affiliations.where(
    (each) => each.organisationId === organisationId && each.isManager && isEngaged(tables, each),
  );
  const { ownerUserId } = tables.organisations.mustGet(organisationId);
  return [...new Set([...(ownerUserId ? [ownerUserId] : []), ...managers.map(({ userId }) => userId)])];
}
