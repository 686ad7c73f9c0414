import { createAccountTables } from './account/tables';
import { createProviderTables } from './application/provider_tables';
import { createApplicationTables } from './application/tables';
import { createConsultationTables } from './appointments/tables';
import { createConnectTables } from './connect/tables';
import { createAuthenticationTables } from './engine/auth/tables';
import { createPlatformTables } from './engine/tables';
import { createMeasurementTables } from './measurements/tables';
import { createCoverageTables } from './payments/tables';
import { createPatientTables } from './profile/tables';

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
