import type { ProfileTables } from '../../contract/profile';
import type { Views } from '../engine/implementation';

export const profileViews: Views<ProfileTables> = {
  profiles: (caller, tables) =>
    tables.profiles
      .where(({ id }) => id === caller.userId)
      .map(({ id, lastName, middleName, firstName, phone, nationalityCode }) => ({
        id,
        last_name: lastName,
        middle_name: middleName,
        first_name: firstName,
        phone,
        email: tables.users.get(id)?.email ?? null,
        nationality_code: nationalityCode,
      })),
};
