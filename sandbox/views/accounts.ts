import type { IdentityTables } from '../../contract/accounts';
import type { Views } from '../implementation';

export const identityViews: Views<IdentityTables> = {
  account_identity: (caller, tables) =>
    tables.profiles
      .where((profile) => profile.id === caller.userId)
      .map((profile) => ({ user_id: profile.id, status: profile.identityStatus })),
};
