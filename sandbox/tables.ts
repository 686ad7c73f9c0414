import { createAccountTables } from './tables/accounts';
import { createApplicationTables } from './tables/applications';
import { createAuthenticationTables } from './tables/authentication';
import { createConnectTables } from './tables/connect';
import { createConsultationTables } from './tables/consultations';
import { createCoverageTables } from './tables/coverage';
import { createMeasurementTables } from './tables/measurements';
import { createPatientTables } from './tables/patients';
import { createPlatformTables } from './tables/platform';
import { createProviderTables } from './tables/providers';

export const createTables = () => ({
  ...createAuthenticationTables(),
  ...createAccountTables(),
  ...createPatientTables(),
  ...createProviderTables(),
  ...createApplicationTables(),
  ...createPlatformTables(),
  ...createConnectTables(),
  ...createConsultationTables(),
  ...createMeasurementTables(),
  ...createCoverageTables(),
});

export type Tables = ReturnType<typeof createTables>;
