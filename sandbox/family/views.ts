import type { FamilyTables } from '../../contract/family';
import type { Views } from '../engine/implementation';

export const familyViews: Views<FamilyTables> = {
  majority_claims: (caller, tables) =>
    tables.majorityClaims
      .where(({ userId }) => userId === caller.userId)
      .map(({ id, status, createdAt, reason }) => ({ id, status, created_at: createdAt, reason })),
};
