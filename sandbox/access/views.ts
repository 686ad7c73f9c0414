import type { IdentityTables } from '../../contract/access/identity';
import type { Views } from '../engine/implementation';

export const identityViews: Views<IdentityTables> = {
  account_identity: (caller, tables) =>
    tables.profiles
      .where((profile) => profile.id === caller.userId)
      .map((profile) => ({ user_id: profile.id, status: profile.identityStatus })),
};
