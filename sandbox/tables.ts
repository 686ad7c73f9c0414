import { createAccountTables } from './tables/accounts';
import { createAuthenticationTables } from './tables/authentication';
import { createConnectTables } from './tables/connect';
import { createPatientTables } from './tables/patients';
import { createPlatformTables } from './tables/platform';
import { createProviderTables } from './tables/providers';

export const createTables = () => ({
  ...createAuthenticationTables(),
  ...createAccountTables(),
  ...createPatientTables(),
  ...createProviderTables(),
  ...createPlatformTables(),
  ...createConnectTables(),
});

export type Tables = ReturnType<typeof createTables>;
